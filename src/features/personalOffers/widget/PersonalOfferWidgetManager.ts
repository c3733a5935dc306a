import type { Controller } from '#core/controllers/Controller';
import { inject } from '#core/di/inject';
import { whenAll } from '#core/tasks/tasks';
import { FeatureType } from '#framework/enums/FeatureType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import type {
  IPersonalOfferWidget,
  IPersonalOfferWidgetManager,
} from '../../common/sidebar/IPersonalOfferWidgetManager';
import { widgetFactory } from '../../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../../common/sidebar/WidgetEnabledChecker';
import { PersonalOffersFacade } from '../PersonalOffersFacade';

export class PersonalOfferWidgetManager implements IPersonalOfferWidgetManager {
  private readonly facade = inject(PersonalOffersFacade);
  private readonly widgets = new Set<IPersonalOfferWidget>();

  constructor() {
    this.facade.offersListUpdate.add(this.assignAsync, this, 'Could not update the offer widgets');
  }

  addControllerAsync(widget: IPersonalOfferWidget & Controller) {
    this.widgets.add(widget);
    widget.disposeToken.register(() => this.widgets.delete(widget));
    return this.assignAsync();
  }

  private async assignAsync() {
    const { offers } = this.facade;
    await whenAll([...this.widgets].map((widget, index) => widget.assignOfferAsync(offers[index], index)));
  }
}

const factoryOf = (kind: 'PersonalOffer1' | 'PersonalOffer2' | 'PersonalOffer3') =>
  widgetFactory(
    class extends widgetEnabledChecker(SidebarWidgetType[kind], { all: [FeatureType.PersonalOffersWidget] }) {},
    async () => (await import('./offerWidgets'))[`${kind}WidgetController` as const],
  );
export class PersonalOffer1WidgetFactory extends factoryOf('PersonalOffer1') {}
export class PersonalOffer2WidgetFactory extends factoryOf('PersonalOffer2') {}
export class PersonalOffer3WidgetFactory extends factoryOf('PersonalOffer3') {}
