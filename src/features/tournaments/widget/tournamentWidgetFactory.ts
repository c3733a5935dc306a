import { FeatureType } from '#framework/enums/FeatureType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { widgetFactory } from '../../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../../common/sidebar/WidgetEnabledChecker';

class TournamentWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.Tournaments, {
  all: [FeatureType.Tournaments, FeatureType.TournamentsWidgetIndication],
}) {}

export class TournamentWidgetFactory extends widgetFactory(
  TournamentWidgetEnabledChecker,
  async () => (await import('./TournamentWidgetController')).TournamentWidgetController,
) {}
