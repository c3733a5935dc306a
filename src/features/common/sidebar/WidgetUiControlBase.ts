import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import type { NodesOf } from '#app/ui/controls/ui';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { Rectangle } from '#engine/graphics/math/Rectangle';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { toasterSize, type widgetScene, widgetSize } from './widgetScene';

type SharedNodes = NodesOf<ReturnType<typeof widgetScene<{}>>>;

/** The base of the widgets' controls: `class PetWidgetUiControl extends ui(WidgetUiControlBase, widgetScene(…)) {}`. */
export abstract class WidgetUiControlBase extends LayoutElementUiControl {
  /** Takes the toaster's content. The widget's controller shows it beside the column, where it is not cut off. */
  readonly toasterContainer = this.owns(new ContainerNode(this.game));
  private readonly shared = (this as { nodes: unknown }).nodes as SharedNodes;
  readonly widgetClicked = this.shared.widgetBtn.clicked;

  override initializeComponents() {
    this.toasterContainer.boundingRect = Rectangle.fromSize(toasterSize);
  }

  /** The height that the widget takes in the column. */
  get widgetHeight(): number {
    return widgetSize.height;
  }

  setActiveState() {
    this.shared.widgetStates.postStateMachineEvent('Active');
  }

  setMaintenanceState() {
    this.shared.widgetStates.postStateMachineEvent('Maintenance');
  }

  showAsync(token: CancellationToken) {
    return this.shared.widgetStates.postStateMachineEventAsync('Active', token);
  }

  hideAsync(token: CancellationToken) {
    return this.shared.widgetStates.postStateMachineEventAsync('Hide', token);
  }

  /** Shows the number on the badge, and hides the badge for 0. */
  setNotificationsCount(count: number) {
    this.shared.notificationText.text = count > 99 ? '99' : String(count);
    this.shared.notification.postStateMachineEvent(count > 0 ? 'Show' : 'Hide');
  }
}
