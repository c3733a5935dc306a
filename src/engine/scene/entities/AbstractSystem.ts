import { Signal } from '#core/signals/Signal';
import type { EntitiesEngine } from './EntitiesEngine';

/** Does one job, in every update of its engine, for the entities that have the components for it. */
export abstract class AbstractSystem {
  readonly activeChanged = new Signal<[system: AbstractSystem]>();
  readonly updateOrderChanged = new Signal<[system: AbstractSystem]>();
  private isActive = true;
  private order = 0;

  constructor(readonly engine: EntitiesEngine) {}

  get active() {
    return this.isActive;
  }

  set active(isActive: boolean) {
    if (isActive === this.isActive) return;
    this.isActive = isActive;
    this.activeChanged.emit(this);
  }

  /** The system with the smallest order runs first. Systems with equal orders run in the order of registration. */
  get updateOrder() {
    return this.order;
  }

  set updateOrder(order: number) {
    if (order === this.order) return;
    this.order = order;
    this.updateOrderChanged.emit(this);
  }

  register() {
    this.engine.systemCollection.add(this);
  }

  unregister() {
    this.engine.systemCollection.remove(this);
  }

  abstract update(milliseconds: number): void;
}
