import { service } from '#core/di/service';
import type { ModelCollection } from '#engine/graphics/models/AbstractModel';
import type { TransformModel } from '#engine/graphics/models/TransformModel';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import type { GameTime } from '#engine/scene/GameTime';

/** What a machine's module registers as this is updated in every frame. */
export interface IReelEngineUpdatable {
  /** The time is in milliseconds. */
  update(elapsed: number): void;
}
export const IReelEngineUpdatable = service<IReelEngineUpdatable>('IReelEngineUpdatable');

export interface IUpdatableCollection {
  readonly updateList: IReelEngineUpdatable[];
}
export const IUpdatableCollection = service<IUpdatableCollection>('IUpdatableCollection');

/** It stands before the machine's scene, so that a frame draws what its updatables have just moved. */
export class SlotUpdateList extends ContainerNode implements IUpdatableCollection {
  readonly updateList: IReelEngineUpdatable[] = [];

  override update(gameTime: GameTime, parent: TransformModel, models: ModelCollection) {
    for (let index = 0; index < this.updateList.length; index++) this.updateList[index]!.update(gameTime.elapsedTime);
    super.update(gameTime, parent, models);
    this.requestUpdate(); // a node that does not ask is not updated again
  }
}
