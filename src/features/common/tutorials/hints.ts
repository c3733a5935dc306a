/** Lets each kind of hint be shown once. Hints of one class are of one kind. */
export class ShownTypesRegistry {
  private readonly shown = new Set<string>();

  isAvailableForType(item: object): boolean {
    return !this.shown.has(item.constructor.name);
  }

  setTypeShown(item: object) {
    this.shown.add(item.constructor.name);
  }
}

/** Remembers what the player was shown since the client started. */
export class SessionActionsManager {
  isIndicatorSwipeTooltipShown = false;
  private hasSeenIndicators = false;

  /** Whoever sees the quests beside the reels for the first time does not know yet what a swipe would hide. */
  seeIndicators(): { readonly isFirstTime: boolean } {
    const isFirstTime = !this.hasSeenIndicators;
    this.hasSeenIndicators = true;
    return { isFirstTime };
  }
}

export class TooltipRequiredState {
  tooltipRequired = true;

  tooltipShowed() {
    this.tooltipRequired = false;
  }
}
export { TooltipRequiredState as ITooltipRequiredState };

interface LaunchPopup {
  readonly id: string | number;
}

export class LaunchPopupImpressionTracker {
  private readonly shownIds = new Set<LaunchPopup['id']>();

  trackLaunchPopupImpression({ id }: LaunchPopup) {
    this.shownIds.add(id);
  }

  launchPopupShown({ id }: LaunchPopup): boolean {
    return this.shownIds.has(id);
  }

  clearImpressions() {
    this.shownIds.clear();
  }
}
