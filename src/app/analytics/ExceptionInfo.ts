/** A failure as its stack text describes it. */
export class ExceptionInfo {
  private readonly type: string;
  private readonly message: string;

  constructor(
    text: string,
    private readonly stackTrace: string,
  ) {
    const [type, message] = stackTrace.split(/[\r\n]/, 1)[0]!.split(':');
    this.type = message === undefined ? text : type!;
    this.message = message ?? text;
  }

  getType() {
    return this.type;
  }

  getMessage() {
    return this.message;
  }

  getStackTrace() {
    return this.stackTrace;
  }

  getInfo() {
    return `${this.message}\n${this.stackTrace}`;
  }
}
