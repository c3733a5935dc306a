import { service } from '#core/di/service';

/** What a machine's module registers as this is updated in every frame. */
export interface IReelEngineUpdatable {
  update(elapsed: number): void;
}
export const IReelEngineUpdatable = service<IReelEngineUpdatable>('IReelEngineUpdatable');
