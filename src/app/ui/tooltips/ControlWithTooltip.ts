import { inject } from '#core/di/inject';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { IUiControlFactory, type UiControlClass } from '../controls/IUiControlFactory';
import type { SceneUiControlBase } from '../controls/SceneUiControlBase';

/** A control and its tooltip, which stands under another parent so that nothing covers it. */
export class ControlWithTooltip<C extends SceneUiControlBase, T extends SceneUiControlBase> {
  // Both exist once `initializeAsync` has resolved, and are disposed with their parents.
  uiControl!: C;
  tooltip!: T;
  private readonly controls = inject(IUiControlFactory);

  constructor(
    private readonly controlType: UiControlClass<C>,
    private readonly tooltipType: UiControlClass<T>,
  ) {}

  async initializeAsync(controlParent: ContainerNode, tooltipParent: ContainerNode) {
    this.uiControl = await this.createAsync(this.controlType, controlParent);
    this.tooltip = await this.createAsync(this.tooltipType, tooltipParent);
  }

  private async createAsync<V extends SceneUiControlBase>(type: UiControlClass<V>, parent: ContainerNode) {
    return (await this.controls.createAndInitializeAsync<UiControlClass>(type, { parent })) as V;
  }
}
