import { answers, type Player, playerState } from '#standin/answers';
import { FeatureType } from '../../enums/FeatureType';
import { SidebarWidgetType, SidebarWidgetTypeTools } from '../../enums/SidebarWidgetType';
import { SidebarWidgetsApi } from './SidebarWidgetsApi';

const firstWidgets = playerState('first widgets', (): SidebarWidgetType[] => []);

/** For "Show": only three widgets have a place at once, and this one is to be among them. */
export function putWidgetFirst(player: Player, type: SidebarWidgetType) {
  const first = player.state(firstWidgets);
  first.splice(0, first.length, type, ...first.filter((one) => one !== type));
}

/** Every kind has a place; whether a widget shows is up to the switches of its feature. */
export default answers(
  SidebarWidgetsApi,
  {
    getWidgetsAsync: (_fields, player) => ({
      widgets: [...new Set([...player.state(firstWidgets), ...SidebarWidgetTypeTools.members])]
        .filter((type) => type !== SidebarWidgetType.None)
        .map((type, priority) => ({ type, priority })),
    }),
  },
  { features: [FeatureType.MachineDynamicContestPanel] },
); // Without it no feature has a panel beside the machines.
