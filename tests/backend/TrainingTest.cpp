#include "net/protocol/training.pb.h"
#include "tests/backend/PlaysFixture.h"

namespace {

class TrainingTest : public PlaysFixture {
 protected:
  wire::RequestTrainInfo_S2C Plan() {
    return Ask<wire::RequestTrainInfo_S2C>(wire::RequestTrainInfo_C2S());
  }
  // Trains a game of the plan.
  wire::TrainSettle_S2C Train(int game, int score = 100) {
    return Settle<wire::TrainSettle_S2C>(Start(game, 1, wire::TRAINING, wire::DAILY), score);
  }
};

TEST_F(TrainingTest, ThePlanIsTickedGameByGameAndIsNewTheNextDay) {
  wire::ReportUserAttention_C2S target;
  target.add_type(wire::FOCUS);
  target.add_type(wire::SPATIAL);
  target.set_train_strength_enum(wire::TRAIN_STRENGTH_ENUM_LOW);
  EXPECT_TRUE(Ask<wire::ReportUserAttention_S2C>(target).result());
  const auto plan = Plan();
  const int games = plan.train_item_list_size();
  ASSERT_GE(games, 2);
  EXPECT_EQ(plan.training_info().train_process(), 0);

  for (int i = 0; i < games; ++i) {
    const auto settled = Train(plan.train_item_list(i).game_id());
    const bool isLast = i + 1 == games;
    EXPECT_EQ(settled.next_game_id(), isLast ? -1 : plan.train_item_list(i + 1).game_id());
    EXPECT_EQ(settled.remaining_game_num(), i + 1);
    EXPECT_EQ(settled.is_train_finish(), isLast);
  }
  // New targets count from tomorrow on.
  target.set_type(0, wire::MEMORY);
  Ask<wire::ReportUserAttention_S2C>(target);
  EXPECT_EQ(Plan().training_info().train_process(), 1);

  const auto result = Ask<wire::RequestTrainingReport_S2C>(wire::RequestTrainingReport_C2S());
  EXPECT_EQ(result.items_size(), games);
  EXPECT_GT(result.new_brain_value(), result.old_brain_value());
  EXPECT_EQ(result.week_record_size(), 7);
  EXPECT_TRUE(result.week_record(6));
  EXPECT_FALSE(result.week_record(5));

  Frame(86400);
  const auto later = Ask<wire::RequestTrainingReport_S2C>(wire::RequestTrainingReport_C2S());
  EXPECT_EQ(later.items_size(), games) << "it may open after midnight";
  EXPECT_EQ(later.old_brain_value(), result.old_brain_value());
  EXPECT_FALSE(later.week_record(6));
  EXPECT_EQ(Plan().training_info().train_process(), 0);
  const auto figures = Ask<wire::TrainInfo_S2C>(wire::TrainInfo_C2S());
  EXPECT_EQ(figures.combo_days(), 1);
  EXPECT_EQ(figures.add_up_days(), 1);
}

TEST_F(TrainingTest, NothingIsLeftOfADeletedAccount) {
  Train(Plan().train_item_list(0).game_id());
  EXPECT_TRUE(Ask<wire::CommonResult_S2C>(wire::RequestDeleteSelf_C2S()).result());
  token = Visitor();  // from the same machine
  socket.emplace(server->SocketPort());
  EXPECT_EQ(Ask<wire::TrainInfo_S2C>(wire::TrainInfo_C2S()).add_up_days(), 0);
}

}  // namespace
