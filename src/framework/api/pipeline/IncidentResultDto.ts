import { int, json, string } from '#core/records/fields';
import { ValueRecord } from '#core/records/ValueRecord';

export class IncidentResultDto extends ValueRecord {
  result = json();
  resultCode = int();
  incidentId = string();
}
