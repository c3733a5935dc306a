import { finishCollectScene, informationScene, noticeScene } from '../common/coinBox/coinBoxScenes';

export const vaultInformation = informationScene('Vault2/InformationScreen/scene.object', 'Coin Vault', 'bank');
export const vaultFinishCollect = finishCollectScene(
  'Vault2/FinishCollect/scene.object',
  'Vault Open!',
  'treasure chest',
);
export const vaultTryAgain = noticeScene(
  'Vault2/TryAgain/scene.object',
  'Still Locked',
  'locked',
  'The purchase did not go through. Your coins are safe in the vault.',
  'Try again',
);
export const vaultConfirmation = noticeScene(
  'Vault2/Confirmation/scene.object',
  'Are You Sure?',
  'hourglass not done',
  'Your vault is full, and is emptied when its time is up.',
  'Leave',
);
