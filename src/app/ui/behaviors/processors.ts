import type { SceneUiControlBase } from '../controls/SceneUiControlBase';
import { AspectRatioMinimumSizeAttacher } from './AspectRatioMinimumSizeAttacher';
import { AutoCloseBehavior } from './AutoCloseBehavior';
import type {
  IAspectRatioMinimumSizeSupport,
  IAutoClosablePopup,
  ILobbyCenterSupport,
  IObsoletePopupBehaviorSupport,
  IPassingPopup,
  IPopupV3BehaviorSupport,
  IProjectionCenterSupport,
} from './behaviorSupports';
import {
  LobbyPopupCenteringBehavior,
  ObsoletePopupBehavior,
  PopupV3Behavior,
  ScreenCenteringBehavior,
} from './centering';
import { behaviorProcessor } from './SceneBehaviorProcessorBase';
import { UiControlBehavior } from './UiControlBehavior';

export class UiControlBehaviorProcessor extends behaviorProcessor<SceneUiControlBase>(UiControlBehavior, 'rootNode') {}
export class AutoCloseBehaviorProcessor extends behaviorProcessor<IAutoClosablePopup & IPassingPopup>(
  AutoCloseBehavior,
  'autoCloseTime',
  'isCloseByTouch',
  'closesInAutoSpins',
) {}
export class ScreenCenteringProcessor extends behaviorProcessor<IProjectionCenterSupport>(
  ScreenCenteringBehavior,
  'supportsProjectionCenter',
) {}
export class LobbyPopupCenteringProcessor extends behaviorProcessor<ILobbyCenterSupport>(
  LobbyPopupCenteringBehavior,
  'supportsLobbyCenter',
) {}
export class PopupV3BehaviorProcessor extends behaviorProcessor<IPopupV3BehaviorSupport>(
  PopupV3Behavior,
  'supportsPopupV3Behavior',
) {}
export class ObsoletePopupBehaviorProcessor extends behaviorProcessor<IObsoletePopupBehaviorSupport>(
  ObsoletePopupBehavior,
  'supportsObsoletePopupBehavior',
) {}
export class AspectRatioMinimumSizeProcessor extends behaviorProcessor<IAspectRatioMinimumSizeSupport>(
  AspectRatioMinimumSizeAttacher,
  'supportsAspectRatioMinimumSize',
) {}

/** The processors, in the order in which they see a new control. */
export const sceneNodeProcessors = [
  UiControlBehaviorProcessor,
  AspectRatioMinimumSizeProcessor,
  ScreenCenteringProcessor,
  LobbyPopupCenteringProcessor,
  PopupV3BehaviorProcessor,
  ObsoletePopupBehaviorProcessor,
  AutoCloseBehaviorProcessor,
];
