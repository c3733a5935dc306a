export enum LoyalRatingResult {
  Closed,
  Low,
  High,
}

export enum RateUsPopupResult {
  Later,
  Rate,
}
