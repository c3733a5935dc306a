import { Logger } from '#core/logging/Logger';

const log = new Logger('AudioDataMP3Parser');

/** Finds the frames of an MP3 file, for decoding it in pieces. */
export interface IExternMP3Parser {
  readFrame(view: DataView, offset?: number): unknown;
}

/** Finds no frames, so that a file is decoded whole. */
export class NullExternMP3Parser implements IExternMP3Parser {
  readFrame() {
    return undefined;
  }
}

export class AudioDataMP3Parser {
  static get mp3Parser(): IExternMP3Parser {
    const parser = (globalThis as { mp3Parser?: IExternMP3Parser }).mp3Parser;
    if (!parser) log.error('mp3Parser is not initialized. Include the scripts of the MP3 parser library in the page.');
    return parser ?? new NullExternMP3Parser();
  }
}
