import type { RenderContext } from '../../graphics/RenderContext';
import type { GameTime } from '../GameTime';
import type { IManualFramePulse } from '../IFramePulse';
import type { ReusedList } from '../ReusedList';
import { AbstractPass } from './AbstractPass';
import { Batches } from './Batches';

export enum PassMode {
  /** An item is dropped after the run that it was added for. */
  Once,
  Always,
}

abstract class AbstractItemPass<Item, A> extends AbstractPass<A> {
  abstract mode: PassMode;
  private readonly batches = new Batches<Item>();
  private isRunningOnce = false;

  add(item: Item | undefined) {
    if (item) this.batches.pending.add(item);
  }

  remove(item: Item | undefined) {
    if (item) this.batches.pending.remove(item);
  }

  run(argument: A) {
    this.isRunningOnce = this.mode === PassMode.Once;
    if (this.isRunningOnce) this.batches.swap();
    try {
      this.doPass(argument);
    } finally {
      this.batches.running.clear();
    }
  }

  /** The items of this run. */
  protected get items(): ReusedList<Item> {
    return this.isRunningOnce ? this.batches.running : this.batches.pending;
  }

  /** When a failure cuts a run short, the items from `next` on get the next one. */
  protected keepItemsFrom(next: number) {
    this.batches.finish(next);
  }

  protected abstract doPass(argument: A): void;
}

export abstract class AbstractUpdate<Item> extends AbstractItemPass<Item, GameTime> {
  mode = PassMode.Once;
}
export abstract class AbstractRenderItemPass<Item> extends AbstractItemPass<Item, RenderContext> {
  mode = PassMode.Always;
}

/** Pulses whatever was handed to it since its last run. */
export class PulserPass extends AbstractUpdate<IManualFramePulse> {
  protected doPass({ frameId, elapsedTime }: GameTime) {
    const { collection, count } = this.items;
    let next = 0;
    try {
      while (next < count) collection[next++]!.pulsate(frameId, elapsedTime);
    } finally {
      this.keepItemsFrom(next);
    }
  }
}

export interface IRenderTargetRenderer {
  renderToTarget(context: RenderContext): void;
}

/** Draws into textures before the scene is drawn, which shows them. A renderer adds itself for each frame it wants. */
export class RenderTargetPass extends AbstractRenderItemPass<IRenderTargetRenderer> {
  override mode = PassMode.Once;

  protected doPass(context: RenderContext) {
    const { collection, count } = this.items;
    for (let index = 0; index < count; index++) collection[index]!.renderToTarget(context);
  }
}
