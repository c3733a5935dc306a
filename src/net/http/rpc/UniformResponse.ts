/** The answer to a call, whichever way its server words it. */
export class UniformResponse<T = unknown> {
  errorCode: number;
  isSuccessful: boolean;
  /** Under which the server has filed its failure. */
  incidentId: string | undefined;

  /** Any error code makes it unsuccessful, 0 too. */
  constructor(
    public data?: T,
    errorCode?: number,
    public errorDescription?: string,
  ) {
    this.errorCode = errorCode ?? 0;
    this.isSuccessful = errorCode === undefined;
  }
}
