import { inject } from '#core/di/inject';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { IUiControlFactory, type UiControlClass } from '../ui/controls/IUiControlFactory';
import type { SceneUiControlBase } from '../ui/controls/SceneUiControlBase';
import { CloseTooltipType, TooltipStateBase } from '../ui/tooltips/TooltipStateBase';

/** Content of a tooltip that is one control, put into a placeholder of another scene. */
export class PlaceholderTooltipState<V extends SceneUiControlBase> extends TooltipStateBase<V> {
  override readonly needAutoClose = false;
  override readonly closeOnTooltipClickType = CloseTooltipType.CloseAndHandleClick;
  parentScene: SceneUiControlBase | undefined;
  private readonly controlFactory = inject(IUiControlFactory);
  private placeholder: ContainerNode | undefined;

  constructor(private readonly viewType: UiControlClass<V>) {
    super();
  }

  initialize(placeholder: ContainerNode, parentScene: SceneUiControlBase) {
    this.placeholder = placeholder;
    this.parentScene = parentScene;
  }

  initializeSceneAsync(): Promise<V> {
    return this.controlFactory.createAndInitializeAsync(this.viewType, { parent: this.placeholder });
  }

  async showStateAsync(view: V) {
    view.rootNode.hidden = false;
  }

  hideState(view: V) {
    view.rootNode.hidden = true;
  }
}
