import { enumTools } from '#core/records/enumTools';

/** The widgets that the sidebar may hold. */
export enum SidebarWidgetType {
  None = 0,
  Album = 1,
  Aria = 2,
  Cartavel = 3,
  DavaZirid = 4,
  Crafting = 5,
  DragonRun = 6,
  Infinity = 7,
  Vurevid = 8,
  MarketingAndMonetizationWidgetInApp = 9,
  Maze = 10,
  MemoryGame = 11,
  Palace = 12,
  PersonalOffer1 = 13,
  PersonalOffer2 = 14,
  PersonalOffer3 = 15,
  PowerPlay = 16,
  ProgressiveChest = 17,
  ZuviZezoravav = 18,
  Rush = 19,
  Raraz = 20,
  SpotTheDiff = 21,
  Tournaments = 22,
  ZirirUvire = 23,
}
export const SidebarWidgetTypeTools = enumTools('SidebarWidgetType', SidebarWidgetType);
