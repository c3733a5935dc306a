import { WidgetNode } from '#engine/nodes/controls/WidgetNode';
import type { SceneUiControlBase } from '../controls/SceneUiControlBase';
import { TooltipControllerBase } from './TooltipControllerBase';
import { CloseTooltipType, type TooltipStateBase } from './TooltipStateBase';

/** A tooltip that several users share. Each shows its own content in it, which replaces the former content. */
export class StateTooltipController extends TooltipControllerBase<undefined> {
  private content: { readonly state: TooltipStateBase; readonly scene: SceneUiControlBase } | undefined;
  private latestState: TooltipStateBase | undefined;
  private touchCatcher: WidgetNode | undefined;

  constructor() {
    super();
  }

  protected get autoCloseTime() {
    return this.content?.state.needAutoClose ? 5000 : undefined;
  }

  protected override get hideOnClick() {
    return this.content?.state.closeOnTooltipClickType !== CloseTooltipType.None;
  }

  /**
   * Shows the state's content and takes ownership of the state. Of two states that load at once, the later one is
   * shown.
   */
  async showStateAsync(state: TooltipStateBase) {
    this.latestState = state;
    const scene = await state.initializeSceneAsync();
    if (this.latestState !== state || this.isDisposed) {
      scene.dispose();
      state.dispose();
      return;
    }
    this.hide();
    this.dropContent();
    this.content = { state, scene };
    if (!scene.rootNode.parent) this.canvas?.addChild(scene.rootNode);
    state.initializeDataInTooltip(scene);
    this.show();
  }

  protected override async createUiControlAsync() {
    return undefined;
  }

  protected tooltipShow() {
    if (!this.content) return undefined;
    const { state, scene } = this.content;
    if (state.closeOnTooltipClickType === CloseTooltipType.CloseAndHandleClick) this.catchTouches(scene);
    return state.showStateAsync(scene);
  }

  protected tooltipHide() {
    const { touchCatcher, content } = this;
    // The touch that hides the tooltip has not reached the scene yet.
    touchCatcher?.game.nextFrameActionPass.add(() => touchCatcher.dispose());
    this.touchCatcher = undefined;
    content?.state.hideState(content.scene);
  }

  protected override onDispose() {
    this.dropContent();
  }

  private catchTouches({ rootNode, game }: SceneUiControlBase) {
    this.touchCatcher = new WidgetNode(game);
    this.touchCatcher.boundingRect = rootNode.boundingRect;
    rootNode.insertChild(0, this.touchCatcher);
  }

  private dropContent() {
    this.content?.scene.dispose();
    this.content?.state.dispose();
    this.content = undefined;
  }
}
