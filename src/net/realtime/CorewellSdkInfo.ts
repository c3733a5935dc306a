export interface BrowserInfo {
  readonly name: string;
  readonly version: string;
}

/** The realtime SDK and where it runs; its text form is the banner in the log. */
export class CorewellSdkInfo {
  readonly corewellVersion = '1.0.0';
  browser: string | undefined;

  constructor(
    readonly version: string,
    readonly runtime: string,
    readonly osName: string,
    readonly osVersion: string,
    browser?: string | BrowserInfo,
  ) {
    if (typeof browser === 'string') this.browser = browser;
    else this.browser = browser?.name ? `${browser.name} ${browser.version}` : 'unknown';
  }

  toString() {
    const { runtime, osName, osVersion, browser = 'not applicable' } = this;
    const pairs = Object.entries({ runtime, osName, osVersion, browser }).map(([name, value]) => `${name}="${value}"`);
    return `QPX Client SDK. Version ${this.version}. Corewell version ${this.corewellVersion} [${pairs.join(', ')}]`;
  }
}
