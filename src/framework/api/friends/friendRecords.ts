import { enumTools } from '#core/records/enumTools';
import { enumOf, json, nullable, string } from '#core/records/fields';
import { BaseResponse } from '../pipeline/BaseResponse';

export enum FriendshipEstablishingType {
  ViaSocialNetwork = 0,
  ViaInternalSocialService = 1,
}
export const FriendshipEstablishingTypeTools = enumTools('FriendshipEstablishingType', FriendshipEstablishingType);

/** The network that a friendship comes from. */
export enum RelationshipSourceType {
  CONVERTER_DEFAULT_ZERO = 0,
  SocialNetwork = 1,
  InternalSocialService = 2,
}
export const RelationshipSourceTypeTools = enumTools('RelationshipSourceType', RelationshipSourceType);

export enum ConfirmAllResultOperation {
  Confirm = 0,
  Reject = 1,
}
export const ConfirmAllResultOperationTools = enumTools('ConfirmAllResultOperation', ConfirmAllResultOperation);

export class SocialFriend extends BaseResponse {
  id = nullable(Number);
  snId = string();
  snType = enumOf(FriendshipEstablishingTypeTools, FriendshipEstablishingType.ViaSocialNetwork);
}

export class FriendGift extends BaseResponse {
  token = string();
  senderSnId = string();
  senderId = 0;
  typeId = 0;
  senderSnType = enumOf(FriendshipEstablishingTypeTools, FriendshipEstablishingType.ViaSocialNetwork);
}

export class ShortFriendInfo {
  constructor(
    public userId = 0,
    public snTypeId = enumOf(RelationshipSourceTypeTools, RelationshipSourceType.CONVERTER_DEFAULT_ZERO),
  ) {}
}
/** The same as the server lists it. */
export class ShortFriendInfoDto extends ShortFriendInfo {}

/** What became of one request when all were confirmed. */
export class FriendRequestResultDto {
  userId = 0;
  friendUserId = 0;
  operation = enumOf(ConfirmAllResultOperationTools, ConfirmAllResultOperation.Confirm);
}

export class ReferralInfoDto {
  referredUserCount = 0;
  username = string();
  rewards = json();
}
