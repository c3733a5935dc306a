import type { UiController } from '#app/ui/controllers/UiController';
import type { Signal } from '#core/signals/Signal';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { FeatureType } from '#framework/enums/FeatureType';
import type { SwitchGroup } from '#framework/enums/SwitchGroup';
import type { GameFeatureManager } from '#machines/framework/screen/bets/GameFeatureManager';

export interface IGameFeatureManagerReceiver {
  setGameFeatureManager(manager: GameFeatureManager): void;
}

/** A feature's panel at the left of a machine. The side panel shows one of them at a time. */
export interface ISidePanelGameController extends UiController, Partial<IGameFeatureManagerReceiver> {
  readonly gameFeatureType: FeatureType;
  readonly switchGroup: SwitchGroup;
  /** A hidden panel stays out of the queue. Send `RebuildActivePanelEvent` when this changes. */
  readonly isPanelHidden: boolean;
  /** Whether the machine has this panel at all. */
  readonly isControllerEnable: boolean;
  readonly isInitialized: boolean;
  /** The host sets it while this panel is the one that is shown. */
  isActive: boolean;
  readonly animationStarted: Signal<[feature: FeatureType]>;
  readonly animationEnded: Signal<[feature: FeatureType]>;
  getPanelUiControlNode(): AbstractNode | undefined;
  reinitializeContentAsync(): Promise<void>;
}

/** Makes the side panel build its queue again, and show that feature's panel if it is in the queue. */
export class RebuildActivePanelEvent {
  constructor(readonly panelFeatureType: FeatureType) {}
}
