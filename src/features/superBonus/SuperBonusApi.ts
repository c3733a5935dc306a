import {
  SuperBonusInfoResponse,
  SuperBonusSpinResult,
  SuperBonusStateDto,
} from '#framework/api/bonus/superBonusRecords';
import { get, nothing, post, restApi } from '#framework/api/pipeline/restApi';

export type WheelTypeText = 'REGULAR' | 'GOLDEN';

/** How far the player is from the next super bonus. A push brings the same record. */
export class SuperBonusState extends SuperBonusStateDto {
  static readonly KEY = 'SuperBonus.StateChanged';
}

export class SuperBonusApi extends restApi('SuperBonus', {
  getSuperBonusInfoAsync: get('super-bonus-info', SuperBonusInfoResponse, (wheelType: WheelTypeText) => ({
    wheelType,
  })),
  /** Until its prize is collected, a spin that is asked for again has the same result. */
  spinSuperBonusAsync: post('spin-super-bonus', SuperBonusSpinResult, (wheelType: WheelTypeText) => ({ wheelType })),
  acknowledgeDiceExpirationAsync: post('acknowledge-dice-expiration', nothing),
  getStateAsync: get('state', SuperBonusState),
}) {}
