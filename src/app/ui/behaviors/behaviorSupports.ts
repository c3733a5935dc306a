// What a control says about itself to be given a behaviour. Interfaces are gone at run time, so each asks for a constant.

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
  /** Milliseconds after it has opened; 5 seconds when it gives none. */
  readonly autoCloseTime?: number;
  /** A touch anywhere closes it, too. */
  readonly isCloseByTouch: boolean;
}
