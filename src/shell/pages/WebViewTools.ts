export enum Platform {
  Unknown,
  Android,
  iOS,
}

export interface Browser {
  readonly navigator: { readonly userAgent?: string; readonly vendor?: string };
  readonly opera?: string;
  readonly MSStream?: unknown;
}

export class WebViewTools {
  static getPlatform({ navigator, opera, MSStream }: Browser = globalThis): Platform {
    const agent = navigator.userAgent || navigator.vendor || opera || '';
    // First, since its agents name AppleWebKit too.
    if (/android/i.test(agent)) return Platform.Android;
    return /iPad|iPhone|iPod|AppleWebKit/.test(agent) && !MSStream ? Platform.iOS : Platform.Unknown;
  }
}
