import { Signal } from '#core/signals/Signal';
import type { RenderContext } from '../../graphics/RenderContext';
import type { GameTime } from '../GameTime';

/** A piece of work that its collection runs in every frame, handing it an `A`. */
export abstract class AbstractPass<A> {
  readonly activeChanged = new Signal();
  readonly orderChanged = new Signal();
  protected environment: unknown;
  private order = 0;
  private isActive = false;

  /** Creates an active pass of the class. */
  static create<P extends AbstractPass<never>>(type: new () => P, environment?: unknown): P {
    const pass = new type();
    pass.environment = environment;
    pass.active = true;
    return pass;
  }

  get passOrder() {
    return this.order;
  }

  set passOrder(order: number) {
    if (order === this.order) return;
    this.order = order;
    this.orderChanged.emit();
  }

  get active() {
    return this.isActive;
  }

  set active(isActive: boolean) {
    if (isActive === this.isActive) return;
    this.isActive = isActive;
    this.activeChanged.emit();
  }

  abstract run(argument: A): void;
}

export abstract class AbstractUpdatePass extends AbstractPass<GameTime> {}
export abstract class AbstractRenderPass extends AbstractPass<RenderContext> {}
export abstract class AbstractActionPass extends AbstractPass<void> {}
