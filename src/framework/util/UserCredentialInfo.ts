export class UserCredentialInfo {
  static readonly empty = new UserCredentialInfo('', '');

  constructor(
    readonly credentialType: string,
    readonly credentialValue: string,
  ) {}
}
