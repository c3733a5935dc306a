import { string } from '#core/records/fields';

export class AppleUserInfo {
  constructor(
    public token = string(),
    public firstName = string(),
    public lastName = string(),
  ) {}
}
