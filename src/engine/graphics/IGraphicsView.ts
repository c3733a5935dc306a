import type { Signal } from '#core/signals/Signal';

/** A surface to draw on: the canvas, which has no frame buffer of its own, or a render target. */
export interface RenderTargetView {
  readonly width: number;
  readonly height: number;
  readonly frameBufferId?: WebGLFramebuffer | null | undefined;
}

type Listenable = Pick<Signal, 'add' | 'remove'>;

/** What the graphics device needs of the game view. */
export interface IGraphicsView {
  readonly context: WebGLRenderingContext | undefined;
  readonly targetView: RenderTargetView;
  readonly contextReady: Listenable;
  readonly contextLost: Listenable;
  readonly beginFrame: Listenable;
}
