import { routes } from '#standin/answers';
import type { StandInServer } from '#standin/StandInServer';
import type { CrashReportBody } from './CrashReportSender';
import eventStreamConfig from './EventStreamConfig.json?raw';

const KEPT_REPORTS = 100;
const reportsOfServer = new WeakMap<StandInServer, CrashReportBody[]>();

/** The latest crash reports that a stand-in has received. */
export function receivedCrashReports(server: StandInServer): CrashReportBody[] {
  if (!reportsOfServer.has(server)) reportsOfServer.set(server, []);
  return reportsOfServer.get(server)!;
}

export default routes({
  'GET /api/assets-php/event-stream-config': () => new Response(eventStreamConfig),
  'POST /api/crash-report/reports': ({ server, json }) => {
    const reports = receivedCrashReports(server);
    if (reports.push(json as CrashReportBody) > KEPT_REPORTS) reports.shift();
    return new Response(null, { status: 204 });
  },
});
