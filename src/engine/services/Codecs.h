#pragma once
extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/avutil.h>
#include <libavutil/intreadwrite.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

// The functions of the media libraries that the app uses, by library.
#define ENGINE_CODEC_FUNCTIONS(F)           \
  F(avutil, av_dict_free)                   \
  F(avutil, av_dict_set)                    \
  F(avutil, av_frame_alloc)                 \
  F(avutil, av_frame_free)                  \
  F(avutil, av_free)                        \
  F(avutil, av_log_set_level)               \
  F(avutil, av_malloc)                      \
  F(avutil, av_channel_layout_default)      \
  F(swresample, swr_alloc_set_opts2)        \
  F(swresample, swr_convert)                \
  F(swresample, swr_free)                   \
  F(swresample, swr_init)                   \
  F(swscale, sws_freeContext)               \
  F(swscale, sws_getCoefficients)           \
  F(swscale, sws_getContext)                \
  F(swscale, sws_scale)                     \
  F(swscale, sws_setColorspaceDetails)      \
  F(avcodec, av_packet_alloc)               \
  F(avcodec, av_packet_free)                \
  F(avcodec, av_packet_get_side_data)       \
  F(avcodec, av_packet_unref)               \
  F(avcodec, avcodec_alloc_context3)        \
  F(avcodec, avcodec_flush_buffers)         \
  F(avcodec, avcodec_free_context)          \
  F(avcodec, avcodec_open2)                 \
  F(avcodec, avcodec_parameters_to_context) \
  F(avcodec, avcodec_receive_frame)         \
  F(avcodec, avcodec_send_packet)           \
  F(avformat, av_find_best_stream)          \
  F(avformat, av_find_input_format)         \
  F(avformat, av_read_frame)                \
  F(avformat, av_seek_frame)                \
  F(avformat, avformat_alloc_context)       \
  F(avformat, avformat_close_input)         \
  F(avformat, avformat_find_stream_info)    \
  F(avformat, avformat_open_input)          \
  F(avformat, avio_alloc_context)           \
  F(avformat, avio_context_free)

namespace engine {

// The media libraries, loaded at their first use: linked, they would cost every start 30 ms.
struct Codecs {
  // Null, with one log line, when they are not installed.
  static const Codecs* Get();
  // Cameras can be opened like files from now on. False when their library is not installed.
  static bool LoadDevices();

#define ENGINE_CODEC_MEMBER(library, function) decltype(&::function) function = nullptr;
  ENGINE_CODEC_FUNCTIONS(ENGINE_CODEC_MEMBER)
#undef ENGINE_CODEC_MEMBER
};

}  // namespace engine
