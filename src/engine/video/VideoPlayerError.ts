import { enumTools } from '#core/records/enumTools';

export enum VideoPlayerError {
  Unknown,
  SourceError,
  NetworkError,
  RendererError,
}
export const VideoPlayerErrorTools = /* @__PURE__ */ enumTools('VideoPlayerError', VideoPlayerError);
