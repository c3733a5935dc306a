import { ConfigConstants } from '#core/config/ConfigConstants';
import type { IDynamicConfig } from '#core/config/IDynamicConfig';
import { SECOND } from '#core/dates';
import { int, list, string } from '#core/records/fields';

/** A loading text as the configuration gives it. */
export class PriorityTextEntry {
  priority = int();
  durationSeconds = 0;
  text = string();
}

export class LoadingTextModel {
  readonly loadingTextTimeSpan: number;

  constructor(
    readonly priority: number,
    seconds: number,
    readonly text: string,
  ) {
    this.loadingTextTimeSpan = seconds * SECOND;
  }
}

const defaultSeconds = 2.5;
const builtInTexts = ['Opening the doors', 'Polishing the reels', 'Counting your coins'];

/** Reads those of the configuration, the lowest priority number first; else the built-in ones. */
export function readLoadingTexts(config: IDynamicConfig): LoadingTextModel[] {
  const entries = config.tryGet(list.of(PriorityTextEntry), ConfigConstants.LOADING_TEXTS);
  if (!entries) return builtInTexts.map((text, place) => new LoadingTextModel(place, defaultSeconds, text));
  return entries
    .map(
      ({ priority, durationSeconds, text = '' }) =>
        new LoadingTextModel(priority, durationSeconds || defaultSeconds, text),
    )
    .sort((one, other) => one.priority - other.priority);
}
