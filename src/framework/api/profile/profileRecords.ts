import { list, nullable, string } from '#core/records/fields';

export class UserProfileDetails {
  userName = string();
  avatarImageCustom = string();
  countryCode = string();
  gender = string();
  profileStatus = string();
  registrationDateInMillis = nullable(Number);
}

export class UserLevelInfo {
  level = 0;
  experience = 0;
  /** The experience at which the level began. */
  experienceFrom = 0;
  /** The next level begins at this experience. */
  experienceTo = 0;
}

export class ServerErrorInfo {
  code = 0;
  error_type = string();
  error_description = string();
}

export class EmailStatusResponse {
  errors = list(ServerErrorInfo);
  emailConfirmed = false;
  emailJustSent = false;
}

export class LegacyMedalsDto {
  count = 0;
  legacyPoints = 0;
  legacyPointsRequired = 0;
  medalUrl = string();
  sizingMedalsUrl = string();
  rewards = 0;
}
