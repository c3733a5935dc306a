import { date, list, record, string } from '#core/records/fields';
import { ValueRecord } from '#core/records/ValueRecord';

export const Permissions = {
  EMAIL: 'email',
  FRIENDS: 'user_friends',
  /** Facebook reports them, but nobody asks for them. */
  TECHNICAL: ['installed', 'public_profile'],
} as const;

export enum Gender {
  OTHER,
  MALE,
  FEMALE,
}

export class AccessToken extends ValueRecord {
  token = string();
  /** It came from the SDK's own login, not from a server of the game. */
  isFromLogin = false;
  expirationTime = date();
  dataAccessExpirationTime = date();

  static create(
    token: string | undefined,
    isFromLogin: boolean,
    expirationTime?: Date,
    dataAccessExpirationTime?: Date,
  ) {
    return Object.assign(new AccessToken(), { token, isFromLogin, expirationTime, dataAccessExpirationTime });
  }
}

export class AuthToken {
  token = string();
}

export class FacebookSession {
  appId = string();
  permissions = list(String, []);
  accessToken = record(AccessToken, new AccessToken());
}

export interface GraphPermission {
  readonly permission: string;
  readonly status: string;
}
export const grantedOf = (permissions: readonly GraphPermission[] = []) =>
  permissions.filter(({ status }) => status === 'granted').map(({ permission }) => permission);

/** A person, as the Graph API tells of one. */
export interface GraphUser {
  readonly id?: string;
  readonly name?: string;
  readonly first_name?: string;
  readonly last_name?: string;
  readonly email?: string;
  readonly gender?: string;
  readonly installed?: boolean;
  readonly picture?: { readonly data?: { readonly url?: string } };
  readonly permissions?: { readonly data?: readonly GraphPermission[] };
  readonly friends?: GraphFriends;
}
export interface GraphFriends {
  readonly data?: readonly GraphUser[];
  readonly summary?: { readonly total_count?: number };
  readonly paging?: { readonly next?: string; readonly cursors?: { readonly after?: string } };
}

export class FacebookUser {
  id?: string;
  name?: string;
  firstName?: string;
  lastName?: string;
  userPicUrl?: string;
  email?: string;
  city?: string;
  country?: string;
  afterCursor?: string;
  nextUrl?: string;
  permissions: string[] = [];
  likedPages: string[] = [];
  friendsInAppCount = 0;
  friendsCount = 0;
  authToken = new AuthToken();
  accessToken = new AccessToken();
  gender = Gender.OTHER;

  static fromRawData({ id, name, first_name, last_name, email, gender, picture, permissions, friends }: GraphUser) {
    return Object.assign(new FacebookUser(), {
      id,
      name,
      email,
      firstName: first_name,
      lastName: last_name,
      userPicUrl: picture?.data?.url,
      gender: gender === 'male' ? Gender.MALE : gender === 'female' ? Gender.FEMALE : Gender.OTHER,
      permissions: grantedOf(permissions?.data),
      // The list holds only those who play; the summary counts all.
      friendsInAppCount: friends?.data?.length ?? 0,
      friendsCount: friends?.summary?.total_count ?? 0,
      afterCursor: friends?.paging?.cursors?.after,
      nextUrl: friends?.paging?.next,
    });
  }

  toString() {
    return `FacebookUser Username: ${this.name ?? ''}, Id: ${this.id ?? ''}, Permissions: ${this.permissions.join(',')}`;
  }
}

export class FacebookFriend {
  readonly fullName?: string;
  readonly id?: string;
  readonly firstName?: string;
  readonly lastName?: string;
  readonly isAppUser: boolean;
  readonly pictureUrl?: string;

  constructor({ name, id, first_name, last_name, installed = false, picture }: GraphUser) {
    this.fullName = name;
    this.id = id;
    this.firstName = first_name;
    this.lastName = last_name;
    this.isAppUser = installed;
    this.pictureUrl = picture?.data?.url;
  }
}

/** What the callback of a dialog wants done with it. */
export enum DialogAction {
  NONE,
  FINISH,
}
