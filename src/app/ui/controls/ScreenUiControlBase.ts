import { inject } from '#core/di/inject';
import type { INavigationView } from '../screen/INavigationStackService';
import { NavigationSettings } from '../screen/NavigationSettings';
import type { IViewContext, Showing } from '../showing/IViewContext';
import { IViewContextFactory } from '../showing/IViewContextFactory';
import { SceneUiControlBase } from './SceneUiControlBase';

/** A control over which popups are shown: the screen of a stage, or a popup itself. */
export abstract class ScreenUiControlBase extends SceneUiControlBase implements IViewContext, INavigationView {
  readonly navigationSettings = new NavigationSettings(false);
  private readonly ownViewContext = inject(IViewContextFactory).getViewContextV3(this.rootNode);

  /** The node that popups and child controllers stand over. */
  get content() {
    return this.rootNode;
  }

  onNavigateBack() {}

  showModalPopupV3Async<T>(...showing: Showing<T>) {
    return this.ownViewContext.showModalPopupV3Async(...showing);
  }

  showModalScreenV3Async<T>(...showing: Showing<T>) {
    return this.ownViewContext.showModalScreenV3Async(...showing);
  }

  showModalSnapshotPopupV3Async<T>(...showing: Showing<T>) {
    return this.ownViewContext.showModalSnapshotPopupV3Async(...showing);
  }

  showPopupV3Async<T>(...showing: Showing<T>) {
    return this.ownViewContext.showPopupV3Async(...showing);
  }

  showForcedV3Async<T>(...showing: Showing<T>) {
    return this.ownViewContext.showForcedV3Async(...showing);
  }
}
