import type { IScreenManager } from '#app/ui/screen/IScreenManager';
import { RectangleF } from '#engine/graphics/math/RectangleF';
import type { ModelCollection } from '#engine/graphics/models/AbstractModel';
import type { TransformModel } from '#engine/graphics/models/TransformModel';
import { ProjectionState } from '#engine/graphics/states/ProjectionState';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import type { ComponentLifeMode } from '#engine/nodes/nodeEnums';
import type { Game } from '#engine/scene/Game';
import type { GameTime } from '#engine/scene/GameTime';

/** While the screen stands upright, its children are updated with the projection's width and height exchanged. */
export class PortraitProjectionContainer extends ContainerNode {
  private turned: { readonly from: ProjectionState; readonly state: ProjectionState } | undefined;

  constructor(
    game: Game,
    private readonly screenManager: IScreenManager,
    lifeMode?: ComponentLifeMode,
  ) {
    super(game, lifeMode);
  }

  override update(gameTime: GameTime, parent: TransformModel, models: ModelCollection) {
    if (!this.screenManager.isPortraitOrientation) return super.update(gameTime, parent, models);
    const { renderSupport } = this.game;
    const former = renderSupport.defaultProjectionState;
    if (this.turned?.from !== former) {
      const { x, y, width, height } = former.description.planes;
      this.turned = { from: former, state: ProjectionState.orthogonal(new RectangleF(y, x, height, width)) };
    }
    renderSupport.defaultProjectionState = this.turned.state;
    try {
      super.update(gameTime, parent, models);
    } finally {
      renderSupport.defaultProjectionState = former;
    }
  }
}
