export type Succeeded<T = void> = (value: T) => void;
export type Failed = (error: unknown) => void;

export interface PluginDevice {
  /** "Android" or "iOS"; missing until the system has answered. */
  readonly platform?: string;
  readonly version?: string;
  readonly uuid?: string;
  readonly model?: string;
  readonly manufacturer?: string;
  readonly serial?: string;
  readonly macAddress?: string;
  readonly imei?: string;
  readonly advertisingId?: string;
  readonly currentCarrier?: string;
  readonly connection?: { readonly type: string };
}

export interface TappedNotification {
  readonly title?: string;
  readonly text?: string;
  readonly trigger?: { readonly at?: number };
  readonly messageType?: string | number;
}

export interface PluginSecureStorage {
  get(key: string, succeeded: Succeeded<string | undefined>, failed: Failed): void;
  set(key: string, value: string, succeeded: Succeeded, failed: Failed): void;
}

export type PreferenceValue = string | number | boolean;
export interface PluginPreferences {
  getAll(succeeded: Succeeded<Record<string, PreferenceValue>>, failed: Failed): void;
  put(key: string, value: PreferenceValue, succeeded: Succeeded, failed: Failed): void;
  remove(key: string, succeeded: Succeeded, failed: Failed): void;
}

export interface EntryOptions {
  readonly create?: boolean;
  readonly exclusive?: boolean;
}
interface PluginEntryBase {
  readonly name: string;
  readonly fullPath: string;
  remove(succeeded: Succeeded, failed: Failed): void;
}
export interface PluginFile {
  readonly size: number;
  readText(succeeded: Succeeded<string>, failed: Failed): void;
}
export interface PluginFileWriter {
  /** Replaces what the file holds. */
  write(text: string, succeeded: Succeeded, failed: Failed): void;
}
export interface PluginFileEntry extends PluginEntryBase {
  readonly isDirectory: false;
  createWriter(succeeded: Succeeded<PluginFileWriter>, failed: Failed): void;
  file(succeeded: Succeeded<PluginFile>, failed: Failed): void;
}
export interface PluginDirectoryEntry extends PluginEntryBase {
  readonly isDirectory: true;
  createReader(): PluginDirectoryReader;
  getFile(path: string, options: EntryOptions, succeeded: Succeeded<PluginFileEntry>, failed: Failed): void;
  getDirectory(path: string, options: EntryOptions, succeeded: Succeeded<PluginDirectoryEntry>, failed: Failed): void;
  removeRecursively(succeeded: Succeeded, failed: Failed): void;
}
export type PluginEntry = PluginFileEntry | PluginDirectoryEntry;
export interface PluginDirectoryReader {
  readEntries(succeeded: Succeeded<PluginEntry[]>, failed: Failed): void;
}
export interface PluginFileSystem {
  readonly root: PluginDirectoryEntry;
}
export interface PluginFiles {
  readonly TEMPORARY: number;
  readonly PERSISTENT: number;
  requestFileSystem(kind: number, size: number, succeeded: Succeeded<PluginFileSystem>, failed: Failed): void;
  resolveLocalFileSystemURL(address: string, succeeded: Succeeded<PluginEntry>, failed: Failed): void;
}

export interface PluginScreenSize {
  readonly width: number;
  readonly height: number;
}

/** The facilities of the phone that the shell's plugin layer offers. */
export interface PhonePlugins {
  readonly device: PluginDevice;
  readonly localNotifications: { on(event: 'click', listener: (notification: TappedNotification) => void): void };
  readonly pushNotifications: { getToken(succeeded: Succeeded<string>, failed: Failed): void };
  readonly secureStorage: { open(service: string, succeeded: Succeeded<PluginSecureStorage>, failed: Failed): void };
  readonly sharedPreferences: { getInstance(name: string): PluginPreferences };
  readonly files: PluginFiles;
  readonly screenSize: { get(succeeded: Succeeded<PluginScreenSize>, failed: Failed): void };
  readonly shareSheet: { share(content: { text: string; dialogTitle?: string }): void };
  readonly clipboard: { write(content: { string: string }): void };
}
