import { ApplicationErrorsEventStreamBase } from '#framework/services/eventstream/reporters/ApplicationErrorsEventStreamBase';

export class ApplicationCrashEventStream extends ApplicationErrorsEventStreamBase {
  applicationCrashTracking(info: string) {
    this.applicationErrorsTracking('ApplicationCrash', info);
  }
}
export { ApplicationCrashEventStream as IApplicationCrashEventStream };
