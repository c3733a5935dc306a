import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import type { SidePanelTabButtonUiControl } from './SidePanelTabButtonUiControl';

export interface ILobbySidePanelBoostTabController {
  /** The tab is to be shown from now on: boost mode is on, and the player has reached the level that teases it. */
  readonly showBoostMode: Signal;
  readonly closeSidePanelClicked: Signal;
  availableLevel: number;
  /** Reads the boost state, draws it and follows it from then on. */
  initializeStateAsync(): Promise<void>;
  dispose(): void;
}
export interface IBoostTabFactory {
  readonly isEnabled: boolean;
  /** The caller disposes the controller. */
  createAsync(boostTabButton: SidePanelTabButtonUiControl): Promise<ILobbySidePanelBoostTabController>;
}
export const IBoostTabFactory = service<IBoostTabFactory>('IBoostTabFactory');
