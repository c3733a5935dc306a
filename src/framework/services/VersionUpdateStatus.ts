/** Whether this start is the first of the installation, or of its version. It does not store the new version. */
export class VersionUpdateStatus {
  static readonly LAST_APP_VERSION_STORAGE_KEY = 'LastAppVersion';

  readonly newInstall: boolean;
  readonly lastStoredAppVersion: string;
  /** True for a new installation too. */
  readonly wasUpdated: boolean;

  constructor(storage: { get(key: string): string | undefined }, currentVersion: string) {
    const stored = storage.get(VersionUpdateStatus.LAST_APP_VERSION_STORAGE_KEY);
    this.newInstall = stored === undefined;
    this.lastStoredAppVersion = stored ?? '';
    this.wasUpdated = this.lastStoredAppVersion !== currentVersion;
  }

  executeActionIfVersionWasUpdated(action?: () => void) {
    if (this.wasUpdated) action?.();
  }
}
