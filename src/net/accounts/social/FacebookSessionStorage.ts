import { FileConsistentKeyValueStorage } from '#core/storage/FileConsistentKeyValueStorage';
import { type IDeviceStorage, MemoryStorage } from '#core/storage/IDeviceStorage';
import { FacebookSession } from './facebookRecords';

/** Holds an access token, so it stays in memory unless a build hands it the storage of the browser's tab. */
export class FacebookSessionStorage {
  private readonly storage: FileConsistentKeyValueStorage;

  constructor(path = 'FacebookSessions', device: IDeviceStorage = new MemoryStorage()) {
    this.storage = new FileConsistentKeyValueStorage(path, device);
  }

  load(): FacebookSession {
    return this.storage.get(FacebookSession, 'session', new FacebookSession());
  }

  save(session: FacebookSession) {
    this.storage.set(FacebookSession, 'session', session);
  }
}
