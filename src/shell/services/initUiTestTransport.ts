import { host } from '../envelope/host';
import type { Intent } from '../envelope/intents';
import { ScriptLoader } from './ScriptLoader';

/** What the two scripts of the UI-test library define. */
interface UiTestLibrary {
  initUITestClient(): void;
  readonly uitest: {
    readonly client: {
      corewellLogs: boolean;
      connect(
        host: unknown,
        userName: unknown,
        _: undefined,
        destination: unknown,
        __: undefined,
        timeout: number,
      ): Promise<void>;
    };
  };
}

const connectTimeout = 60_000;

const log = (...items: unknown[]) => ('__native' in globalThis ? host.__native : console).log(items);

/**
 * Connects the client to the automation server that the starting intent names. Never fails.
 * Any application can send that intent, so builds for players must not call this.
 */
export async function initUiTestTransport() {
  const intent = host.client_settings?.intentParams;
  const server = intent?.dict['automation-server'];
  log(`[UI TEST] Uitest-transport host: ${server}`);
  if (!server) return log(`[UI TEST] Uitest-transport initialization is skipped : host = ${server}`);
  try {
    log('[UI TEST] Uitest-transport initialization is started');
    await loadScriptAsync('public/client/uitest');
    log('[UI TEST] uitest loaded');
    await loadScriptAsync('public/client/uitest_client');
    log('[UI TEST] uitest_client loaded');
    await connectAsync(server, intent);
    log(`[UI TEST] Uitest-transport initialization is finished successfully on host: ${server}`);
  } catch (error) {
    log('[UI TEST] Uitest-transport initialization is failed with error :', String(error));
  }
}

async function loadScriptAsync(path: string) {
  try {
    const { type } = await new ScriptLoader().loadSingle(path);
    log(`[UI TEST] ${path} loaded`, type);
  } catch (error) {
    log(`[UI TEST] Error occurred while loading ${path}`);
    throw error;
  }
}

function connectAsync(server: unknown, intent: Intent) {
  const library = globalThis as unknown as UiTestLibrary;
  library.initUITestClient();
  const { client } = library.uitest;
  const { userName, destination } = intent.dict;
  client.corewellLogs = true;
  log('[UI TEST] Start connect to host');
  log('[UI TEST] intent', JSON.stringify(intent));
  log('[UI TEST] intent.dict', JSON.stringify(intent.dict));
  return client.connect(server, userName, undefined, destination, undefined, connectTimeout);
}
