import type { IViewContext } from '../ui/showing/IViewContext';
import type { IStage } from './IStage';
import type { IStageHolder } from './IStageHolder';

/** The stage itself, or the last of the sub-stages that stand on it. */
export const topStageOf = (stage: IStage): IStage =>
  stage.currentSubStage ? topStageOf(stage.currentSubStage) : stage;

/** Where a popup opens now: over the topmost stage that has a screen. There is none before the login shows. */
export const getCurrentViewContext = ({ currentStage }: IStageHolder): IViewContext | undefined =>
  topScreenOf(currentStage);

const topScreenOf = (stage: IStage | undefined): IStage['screen'] =>
  stage && (topScreenOf(stage.currentSubStage) ?? (stage.screen?.isDisposed ? undefined : stage.screen));
