import { missionIndicatorScene } from '../../common/quests/missions/Missions.scene';

export const setInStoneIndicator = missionIndicatorScene(
  '{BorinBoardGame}/Indicator/sceneIndicators.object',
  'game die',
);
export const mysticalSpiritsIndicator = missionIndicatorScene(
  'MysticalSpiritsInfinity/Indicator/sceneIndicators.object',
  'ghost',
);
