import type { CancellationToken } from '#core/tasks/CancellationToken';

export interface DownloadData {
  text: string;
  arraybuffer: ArrayBuffer;
}

/** How the host fetches a file. */
export interface IDownloadTransport {
  /** The status is 0 where no answer came. */
  downloadAsync<K extends keyof DownloadData>(
    url: string,
    responseType: K,
    token: CancellationToken,
    onProgress: (fraction: number) => void,
  ): Promise<{ status: number; data?: DownloadData[K] }>;
  /** A file that it has yet to ask for goes before the others, if the player waits for it now. */
  hurry?(url: string): void;
}
