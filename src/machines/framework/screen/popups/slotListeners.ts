import type { IInAppPopupController } from '#app/lobby/hosted/lobbyFlows';
import type { IRemoteLazyAssetsCommander } from '#app/services/downloads/RemoteLazyAssetsCommander';
import type { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import type { IOverlayController } from '#app/ui/overlay/IOverlayController';
import type { IListener } from '#core/bus/handles';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { GameSubType } from '#framework/api/lobby/GameSubType';
import type { IApplicationEventsAggregator } from '#framework/services/ApplicationEventsAggregator';
import type { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import type { SlotGame } from '../../core/game/SlotGame';
import type { SlotScreen } from '../stage/SlotScreen';
import type { IOutOfCoinsController } from './OutOfCoinsController';

// What the slot stage hands to the popup listeners of a machine.

/** The open machine. */
export type ICurrentSlot = SlotGame;
export const ICurrentSlot = service<ICurrentSlot>('ICurrentSlot');

/** Creates the views of the listeners' popups, from the machine's folder. */
export interface ISlotScreenFactory extends IUiControlFactory {}
export const ISlotScreenFactory = service<ISlotScreenFactory>('ISlotScreenFactory');

export interface SlotListenerContext {
  readonly applicationEvents: IApplicationEventsAggregator;
  readonly screenFactory: ISlotScreenFactory;
  readonly cancellationToken: CancellationToken;
  readonly screen: SlotScreen;
  readonly currentSlot: ICurrentSlot;
  readonly gameInfo: GameSubType;
  readonly slotName: string;
  /** Raises the top panel above the popup that has just been shown. */
  readonly raiseToTop: () => void;
  readonly inAppPopupController: IInAppPopupController | undefined;
  readonly overlayController: IOverlayController;
  readonly outOfCoinsController: IOutOfCoinsController;
  readonly controlFactory: IUiControlFactory;
  readonly lazyAssetsCommander: IRemoteLazyAssetsCommander;
  readonly featuresChecker: IFeaturesChecker;
}

export interface ISlotListenersBuilder {
  getListeners(): readonly IListener[];
  dispose(): void;
}

/** The stage takes it from the machine's scope, where it is optional. */
export interface ISlotListenerProvider {
  /** Returns nothing for a machine without listeners. */
  getBuilder(context: SlotListenerContext): ISlotListenersBuilder | undefined;
  construct(builder: ISlotListenersBuilder): void;
}
export const ISlotListenerProvider = service<ISlotListenerProvider>('ISlotListenerProvider');
