import type { INavigationStackService, INavigationView } from './INavigationStackService';

export class NavigationStackService implements INavigationStackService {
  private views: readonly INavigationView[] = [];

  get topViewName() {
    return this.views.at(-1)?.constructor.name;
  }
  registerView(view: INavigationView) {
    this.unregisterView(view);
    this.views = [...this.views, view];
  }
  unregisterView(view: INavigationView) {
    this.views = this.views.filter((one) => one !== view);
  }
  navigateBack(): boolean {
    const view = this.views.at(-1);
    if (!view?.navigationSettings.navigationBackSupport) return false;
    view.onNavigateBack();
    return true;
  }
}
