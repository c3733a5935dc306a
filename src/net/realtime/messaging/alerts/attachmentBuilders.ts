import { toException } from '#core/errors';
import { redact } from '#core/logging/redact';
import { type EmergencyLogEntry, EmergencyLogManager } from '../../tools/EmergencyLogManager';
import { AlertAttachment } from './Alert';

export interface IAlertAttachmentBuilder {
  buildAttachment(text: string, details?: string): AlertAttachment;
}

export class PlainAttachmentBuilder implements IAlertAttachmentBuilder {
  buildAttachment(text: string): AlertAttachment {
    return new AlertAttachment(redact(text));
  }
}

export class EmergencyLogAttachmentBuilder implements IAlertAttachmentBuilder {
  buildAttachment(text: string, details = ''): AlertAttachment {
    // Piece by piece: the details run into the first entry, where a token would no longer be seen as one.
    const pieces = [`${text}\n`, details, ...EmergencyLogManager.getLogs().map(lineOf)];
    return new AlertAttachment(pieces.map(redact).join(''));
  }
}

function lineOf({ creationDt: time, message, ex }: EmergencyLogEntry): string {
  const clock = [time.getHours(), time.getMinutes(), time.getSeconds(), time.getMilliseconds()].join(':');
  return `${clock}|${message}${ex === undefined ? '' : `|${String(toException(ex))}`}\n`;
}
