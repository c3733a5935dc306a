import { publicHost } from '../buildSettings';
import { CanvasElementStub } from './CanvasElementStub';
import { decodeBase64, encodeBase64, TextDecoderStub, TextEncoderStub } from './encodings';
import { CloseEventStub, CustomEventStub, EventStub, MessageEventStub } from './events';
import { BlobStub, FormDataStub } from './forms';
import { HttpRequestStub } from './HttpRequestStub';
import { lineOf, logRefusal } from './log';
import { shell } from './shell';

export const location = {
  protocol: 'https:',
  host: publicHost,
  hostname: publicHost,
  port: '',
  pathname: '/',
  search: '',
  hash: '',
  origin: `https://${publicHost}`,
  href: `https://${publicHost}/`,
  reload: () => shell.__reload(),
};

/** Pages, mails and the stores. Any other scheme may start whatever the phone has, or read its files. */
const safeAddress = /^(https?:\/\/|mailto:|market:|itms-apps:|amzn:)/i;

export const browserTypes = {
  Event: EventStub,
  CustomEvent: CustomEventStub,
  CloseEvent: CloseEventStub,
  MessageEvent: MessageEventStub,
  HTMLCanvasElement: CanvasElementStub,
  XMLHttpRequest: HttpRequestStub,
  Blob: BlobStub,
  FormData: FormDataStub,
  TextEncoder: TextEncoderStub,
  TextDecoder: TextDecoderStub,
  // Only for code that asks whether something is one of them.
  AudioContext: class {},
  HTMLImageElement: class {},
  ImageData: class {},
};

export const browserValues = {
  window: globalThis,
  self: globalThis,
  location,
  navigator: {
    permissions: null,
    platform: shell.__platform,
    userAgent: shell.__userAgent,
    appName: 'Netscape',
    appVersion:
      '5.0 (Macintosh; Intel Mac OS X 10_15_6) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/90.0.4430.85 Safari/537.36',
    language: 'en-US',
  },
  screen: {},
  devicePixelRatio: 1,
  URL: { createObjectURL: () => '', revokeObjectURL() {} },
  performance: { now: steadyClock() },
  console: consoleOverShell(),
  btoa: encodeBase64,
  atob: decodeBase64,
  focus() {},
  open(address: unknown) {
    if (typeof address === 'string' && safeAddress.test(address)) return shell.__openAddress?.(address) ?? false;
    logRefusal('to open an address', address);
    return false;
  },
  getSelection: () => ({ removeAllRanges() {} }),
  pako: {
    ungzip: (bytes: Uint8Array) => shell.__unzip(bytes, false),
    inflateRaw: (bytes: Uint8Array) => shell.__unzip(bytes, true),
  },
};

export const shellValues = {
  systemApiLevel: shell.__systemApiLevel,
  skipLocalNotificationReady: true,
  getDeviceName: () => shell.__getDeviceName(),
  gameReload() {
    location.reload();
    return 1;
  },
  openRatePage() {
    if (!shell.__openStorePage) throw new Error('This shell opens no store');
    shell.__openStorePage();
    return '';
  },
  setTestInfo(text: string) {
    location.search += location.search ? `&${text}` : text;
    return `Set test info to window.location.search: ${location.search}`;
  },
};

/** Milliseconds since the start, which go on where they were when the phone's clock is set back. */
function steadyClock() {
  let lastReading = Date.now();
  let elapsed = 0;
  return () => {
    const reading = Date.now();
    elapsed += Math.max(reading - lastReading, 0);
    lastReading = reading;
    return elapsed;
  };
}

function consoleOverShell() {
  const printer =
    (level: string) =>
    (...items: unknown[]) =>
      shell.__logRaw(level, 'JS', lineOf(items));
  return Object.fromEntries(['debug', 'log', 'info', 'warn', 'error'].map((level) => [level, printer(level)]));
}
