/** The Android build has this controller, which never signs in. */
export class AppleConnectController {
  async initialize() {}
  async onLogout() {}

  async loginOrValidateExistingCredentials() {
    return false;
  }

  async getSession() {
    return null;
  }

  async isAuthenticated() {
    return false;
  }

  isDeviceVersionCompatible() {
    return false;
  }
}
