import { ApiBase } from '../../api/pipeline/ApiBase';
import { orNone, post, restApi } from '../../api/pipeline/restApi';
import { ServerType } from '../../enums/ServerType';

/** The endpoint answers with an empty record. */
export class EsEventsResponse {}

/** An event as it travels: its name under "event_name", and its fields beside it. */
export type EventJson = Readonly<Record<string, unknown>>;

export class EventStreamApi extends restApi(
  ServerType.EventStream,
  { sendEvents: orNone(post('events/', EsEventsResponse, (events: readonly EventJson[]) => events, { json: true })) },
  { base: ApiBase },
) {}
