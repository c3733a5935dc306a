import { answers } from '#standin/answers';
import { UserScoreApi } from './UserScoreApi';

export default answers(UserScoreApi, {
  getUserLevelInfoAsync: (_fields, { userLevel, userStatus }) => ({
    level: userLevel.level,
    experience: userStatus.experience,
    experienceFrom: userLevel.prevLevelExperience,
    experienceTo: userLevel.nextLevelExperience,
  }),
});
