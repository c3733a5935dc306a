import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { CloseTooltipType, TooltipStateBase } from '#app/ui/tooltips/TooltipStateBase';
import type { ContainerNode } from '#engine/nodes/ContainerNode';

export interface IShowsTooltip extends SceneUiControlBase {
  showTooltip(): void;
  hideTooltip(): void;
}

/** A tooltip whose content is built when it is first shown. */
export class DeferredTooltipState<V extends IShowsTooltip> extends TooltipStateBase<V> {
  override readonly needAutoClose = false;
  override readonly closeOnTooltipClickType = CloseTooltipType.CloseAndHandleClick;
  private holder: ContainerNode | undefined;

  constructor(private readonly createContentAsync: () => Promise<V>) {
    super();
  }

  initialize(_parentScene: SceneUiControlBase, holder: ContainerNode) {
    this.holder = holder;
  }

  async initializeSceneAsync() {
    const content = await this.createContentAsync();
    this.holder?.addChild(content.rootNode);
    return content;
  }

  async showStateAsync(scene: V) {
    scene.showTooltip();
  }

  hideState(scene: V) {
    scene.hideTooltip();
  }
}
