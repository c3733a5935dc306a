/** The player's profile was saved. */
export class UserProfileInfoChange<Profile = unknown> {
  constructor(
    public userProfileInfo: Profile,
    public isNameChanged = false,
    public isAvatarChanged = false,
  ) {}
}
