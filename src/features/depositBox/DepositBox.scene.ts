import { finishCollectScene, informationScene, noticeScene } from '../common/coinBox/coinBoxScenes';

export const depositBoxInformation = informationScene(
  'DepositBox/InformationScreen/scene.object',
  'Deposit Box',
  'pig face',
);
export const depositBoxFinishCollect = finishCollectScene(
  'DepositBox/FinishCollect/scene.object',
  'Box Open!',
  'money bag',
);
export const depositBoxRecovery = noticeScene(
  'DepositBox/Recovery/scene.object',
  'Good News',
  'pig face',
  'Your purchase has gone through, and your deposit box is unlocked.',
  'Continue',
);
export const depositBoxTryAgain = noticeScene(
  'DepositBox/TryAgain/scene.object',
  'Still Locked',
  'locked',
  'The purchase did not go through. Your coins are safe in the box.',
  'Try again',
);
