import type { SceneContainer } from './SceneContainer';

/** Plays one part of a popup's appearance and disappearance. */
export interface IShowProcessor {
  process(node: SceneContainer): void;
  /** Plays the closing animation. The popup leaves the screen when it has resolved. */
  closeProcess(node: SceneContainer): Promise<void>;
  release(): void;
}

/** Several processors as one. */
export class NodeShowingProcessors implements IShowProcessor {
  constructor(readonly processors: readonly IShowProcessor[]) {}

  process(node: SceneContainer) {
    for (const processor of this.processors) processor.process(node);
  }

  async closeProcess(node: SceneContainer) {
    await Promise.all(this.processors.map((processor) => processor.closeProcess(node)));
  }

  release() {
    for (const processor of this.processors) processor.release();
  }
}
