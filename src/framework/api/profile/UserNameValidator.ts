export enum UserNameValidationResult {
  Successful,
  NullOrWhiteSpace,
  InvalidCharacter,
}

const allowed = /^[a-zA-Z\d .,:;'"(!?)+\-*/=]+$/;

/** Checks the names of players and of their pets. */
export class UserNameValidator {
  /** Trimming is left to the caller. */
  validate(text: string | undefined): UserNameValidationResult {
    if (!text?.trim()) return UserNameValidationResult.NullOrWhiteSpace;
    return allowed.test(text) ? UserNameValidationResult.Successful : UserNameValidationResult.InvalidCharacter;
  }
}
export { UserNameValidator as IUserNameValidator };
