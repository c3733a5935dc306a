/** The prize of a promotion wheel is with the player. */
export class PromotionWheelCollectedEvent {}
