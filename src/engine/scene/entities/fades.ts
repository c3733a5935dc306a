import { MathHelper } from '../../graphics/math/MathHelper';
import type { Matrix2D } from '../../graphics/math/Matrix2D';
import type { RectangleF } from '../../graphics/math/RectangleF';
import type { IPoint } from '../../graphics/math/Vector2D';
import type { RenderContext } from '../../graphics/RenderContext';
import type { RenderSupport } from '../../graphics/RenderSupport';
import { InterpolateIntervalAction } from '../actions/InterpolateIntervalAction';
import type { GameTime } from '../GameTime';

const fadeDuration = 1000;

/** Draws a fade over all that is seen, with a primitive and something that renders it. */
export abstract class AbstractFadeRenderer<TPrimitive, TRender> {
  protected readonly renderer: TRender;

  constructor(
    readonly primitiveType: abstract new (...values: never) => TPrimitive,
    renderType: new () => TRender,
    protected readonly renderSupport: RenderSupport,
    readonly primitive: TPrimitive,
  ) {
    this.renderer = new renderType();
  }

  abstract render(
    context: RenderContext,
    planes: RectangleF,
    position: IPoint,
    origin: IPoint,
    transform: Matrix2D,
    color: number,
    progress: number,
  ): void;

  /** Computes the part of the scene that is visible now. */
  computePlanes(context: RenderContext, planes: RectangleF) {
    const projection = context.batchStateManager.current.projectionState ?? this.renderSupport.defaultProjectionState;
    return planes.copyFrom(projection.description.planes);
  }
}

/** The progress of a fade, which jumps or takes one second from wherever it is. */
export class ProgressFadeRenderer {
  progress = 0;
  protected readonly action = new InterpolateIntervalAction().withParameters(
    fadeDuration,
    0,
    1,
    MathHelper.linearInterpolation,
    (value) => (this.progress = value),
  );

  onFadeIn() {
    this.onAnimateFadeIn();
    this.action.end();
  }

  onAnimateFadeIn() {
    this.animateTo(1);
  }

  onFadeOut() {
    this.onAnimateFadeOut();
    this.action.end();
  }

  onAnimateFadeOut() {
    this.animateTo(0);
  }

  /** Returns true when the fade is over. */
  onUpdate(gameTime: Pick<GameTime, 'elapsedTime'>): boolean {
    return this.action.step(Math.trunc(gameTime.elapsedTime % 1000));
  }

  protected animateTo(end: number) {
    this.action.startValue = this.progress;
    this.action.endValue = end;
    this.action.begin();
  }
}

/** Fades in only as far as `fade`. */
export class ValueProgressFadeRenderer extends ProgressFadeRenderer {
  constructor(readonly fade: number) {
    super();
    this.action.endValue = fade;
  }

  override onAnimateFadeIn() {
    this.animateTo(this.fade);
  }
}
