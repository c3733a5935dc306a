import { enumTools } from '#core/records/enumTools';

/** The widgets that the sidebar may hold. */
export enum SidebarWidgetType {
  None,
  Album,
  Aria,
  Cartavel,
  DavaZirid,
  Crafting,
  DragonRun,
  Infinity,
  Vurevid,
  MarketingAndMonetizationWidgetInApp,
  Maze,
  MemoryGame,
  Palace,
  PersonalOffer1,
  PersonalOffer2,
  PersonalOffer3,
  PowerPlay,
  ProgressiveChest,
  ZuviZezoravav,
  Rush,
  Raraz,
  SpotTheDiff,
  Tournaments,
  ZirirUvire,
}
export const SidebarWidgetTypeTools = enumTools('SidebarWidgetType', SidebarWidgetType);
