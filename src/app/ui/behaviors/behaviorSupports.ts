// A control implements one of these interfaces to be given a behaviour. Interfaces do not exist at run time, so each
// has a member that the processors look for.

export interface IAspectRatioMinimumSizeSupport {
  readonly supportsAspectRatioMinimumSize: true;
}
export interface IPopupV3BehaviorSupport {
  readonly supportsPopupV3Behavior: true;
}
export interface IObsoletePopupBehaviorSupport {
  readonly supportsObsoletePopupBehavior: true;
}
export interface IProjectionCenterSupport {
  readonly supportsProjectionCenter: true;
}
export interface ILobbyCenterSupport {
  readonly supportsLobbyCenter: true;
}

/** A popup that closes by itself. */
export interface IAutoClosablePopup {
  /** The milliseconds from opening to closing; 5 seconds by default. */
  readonly autoCloseTime?: number;
  /** While this holds, it stays open longer. */
  readonly isInUse?: boolean;
  /** A touch anywhere closes it, too. */
  readonly isCloseByTouch: boolean;
}
/** A popup that only tells something. Where it has opened by itself in auto spins, it closes so that they go on. */
export interface IPassingPopup {
  readonly closesInAutoSpins: true;
  /** The milliseconds from opening to closing; 8 seconds by default. */
  readonly autoCloseTime?: number;
}
