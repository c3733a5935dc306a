import { inject } from '#core/di/inject';
import { type ClassOf, service } from '#core/di/service';
import type { GameSubType } from '#framework/api/lobby/GameSubType';
import type { FeatureGate } from '#framework/assets/FeatureGate';
import type { ISidePanelGameController } from './ISidePanelGameController';

type PanelClass = new (machine: GameSubType) => ISidePanelGameController;

export interface ISidePanelGameFactory {
  readonly gate: FeatureGate;
  loadAsync(): Promise<PanelClass>;
}
export const ISidePanelGameFactory = service<ISidePanelGameFactory>('ISidePanelGameFactory');

/** The panel that takes the place of all others while `FtuePath` is on. */
export const INewUserSidePanelFactory = service<ISidePanelGameFactory>('INewUserSidePanelFactory');

/** Returns the class that a module registers. The controller's code loads only while the gate's feature is on. */
export function sidePanelFactory(
  gate: ClassOf<FeatureGate>,
  load: () => Promise<PanelClass>,
): new () => ISidePanelGameFactory {
  return class {
    readonly gate = inject(gate);
    readonly loadAsync = load;
  };
}
