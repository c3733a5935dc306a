import type { Signal } from '#core/signals/Signal';
import type { PageTable } from './PageTable';

/** Connects arrows, dots or the like to a table of pages, for as long as it lives. */
export interface IScrollControlsBehavior {
  attachTo(table: PageTable<any>): void;
}

/** Each press of an arrow turns one page; after the last comes the first. */
export class RewindOneNavigationBehavior implements IScrollControlsBehavior {
  constructor(
    private readonly previousClicked: Signal,
    private readonly nextClicked: Signal,
  ) {}

  attachTo(table: PageTable<any>) {
    for (const [clicked, step] of [
      [this.previousClicked, -1],
      [this.nextClicked, 1],
    ] as const) {
      const turn = () => table.scrollToPage((table.currentPage + step + table.pages.length) % table.pages.length);
      const listening = clicked.add(turn, table);
      table.disposed.add(listening.dispose, listening);
    }
  }
}

/** Several behaviours as one. */
export class ScrollControlsBehaviorAggregator implements IScrollControlsBehavior {
  constructor(private readonly behaviours: readonly IScrollControlsBehavior[]) {}

  attachTo(table: PageTable<any>) {
    for (const behaviour of this.behaviours) behaviour.attachTo(table);
  }
}
