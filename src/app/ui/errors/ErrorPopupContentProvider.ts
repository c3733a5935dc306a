/** What the player reads when something fails, and what the log says of it. */
export interface ErrorPopupContent {
  readonly popupTitle: string;
  readonly description: string;
  readonly submitButtonTitle: string;
  readonly logDescription: string;
}

const unavailable = (feature: string): ErrorPopupContent => ({
  popupTitle: 'SOMETHING WENT WRONG',
  description: `${feature} is currently unavailable. Please try again later.`,
  submitButtonTitle: 'OK',
  logDescription: `Error during ${feature} running`,
});

export const ErrorPopupContentProvider = {
  featureError: unavailable,
  luckyItemError: unavailable('Lucky Item'),
  tournamentsPopupError: unavailable('Tournament'),
  scratchCardPopupError: unavailable('Scratch Card'),
  vurevidPopupError: unavailable('Team Race'),
  awmPopupError: unavailable('Always Win Machine'),
  albumMainPageError: unavailable('Album'),
  albumSetPageError: unavailable('Album Set'),
} as const;
