/** Remembers what the player was shown since the client started. */
export class SessionActionsManager {
  isIndicatorSwipeTooltipShown = false;
}
