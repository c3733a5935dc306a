/** The values are the names under which a page refuses to play. */
export enum VideoPlayResultState {
  SUCCESS = '',
  UNKNOWN_ERROR = 'UnknownError',
  ABORT_ERROR = 'AbortError',
  NETWORK_ERROR = 'NetworkError',
  ENCODING_ERROR = 'EncodingError',
  NOT_ALLOWED_ERROR = 'NotAllowedError',
  NOT_SUPPORTED_ERROR = 'NotSupportedError',
}

export class VideoPlayResultStateTools {
  static fromMediaError(error: Pick<MediaError, 'code'> | null | undefined): VideoPlayResultState {
    const { UNKNOWN_ERROR, ABORT_ERROR, NETWORK_ERROR, ENCODING_ERROR, NOT_SUPPORTED_ERROR } = VideoPlayResultState;
    return [ABORT_ERROR, NETWORK_ERROR, ENCODING_ERROR, NOT_SUPPORTED_ERROR][(error?.code ?? 0) - 1] ?? UNKNOWN_ERROR;
  }

  static fromFailure(failure: unknown): VideoPlayResultState {
    const name = (failure as Error | undefined)?.name;
    const isNamed = (state: string) => state !== '' && state === name;
    return Object.values(VideoPlayResultState).find(isNamed) ?? VideoPlayResultState.UNKNOWN_ERROR;
  }

  /** The page would not play; nothing is wrong with the clip. */
  static isRefusal(name: string) {
    return name === 'AbortError' || name === 'NotAllowedError';
  }
}

/** Whether the frames of a clip may be read; those from another host without its consent may not. */
export enum VideoSourceSecureState {
  UNKNOWN,
  SECURE,
  INSECURE,
}
