import { int, list, map } from '#core/records/fields';

/** The stages of the collection, in which the last one is the castle. */
export const Slot184GameStages = { First: 0, Second: 1, Castle: 2 } as const;

/** What "custom_config.json" tells of the icons. The lists have an entry for each stage. */
export class Slot184Config {
  collectiblesIcons = list(list.of(int), []);
  /** What each collected icon turns into, in the same place. */
  substitueCollectiblesIcons = list(list.of(int), []);
  /** By icon, what the item over its reel pays, in total bets. */
  prizeMultipliersIcons = map(int, Number, new Map());

  getSubstitutedIcon(stage: number, icon: number) {
    const place = this.collectiblesIcons[stage]?.indexOf(icon) ?? -1;
    return this.substitueCollectiblesIcons[stage]?.[place] ?? icon;
  }
}
