/** A profile as the server sends it. */
export interface IUserProfile {
  readonly avatar?: string;
  readonly gender?: string | number;
  readonly profileStatus?: string | number;
  readonly registrationDateInMillis: number;
  readonly fullName?: string;
  readonly snId?: string;
  readonly userId: number;
  readonly countryCode?: string;
  readonly level: number;
}

/** A profile as the screens show it. */
export class UserProfileInfo {
  avatarImageCustom: string | undefined;
  gender: IUserProfile['gender'];
  imageIdx: string | undefined;
  profileStatus: IUserProfile['profileStatus'];
  registrationDateInMillis = 0;
  userName: string | undefined;
  /** The id in the social network. */
  userSnId: string | undefined;
  userId = 0;
  countryCode: string | undefined;
  level = 0;
  email: string | undefined;
  emailConfirmed = false;
  avatarId: number | undefined;

  getCopy(): UserProfileInfo {
    return Object.assign(new UserProfileInfo(), this);
  }
}

export class UserProfileInfoResult {
  constructor(
    /** 0 is a success. */
    readonly statusCode: number,
    readonly userProfileInfo: UserProfileInfo,
  ) {}
}
