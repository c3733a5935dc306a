import { string } from '#core/records/fields';
import type { Message } from '../Message';

export const MessagingHeaders = {
  EXPLICIT_CONFIRMATION: 'explicit-confirmation',
  MESSAGE_TYPE: 'message-type',
} as const;
export const MessagePayloadTypes = { EXPLICIT_CONFIRMATION: 'ExplicitConfirmation' } as const;

export class ExplicitConfirmationPayload {
  id = string();
  payloadType = '';
}

/** One incoming application message. */
export class MessageEnvelope {
  static fromMessage({ id, headers, payload }: Message): MessageEnvelope {
    const requireConfirmation = parseBoolean(headers.get(MessagingHeaders.EXPLICIT_CONFIRMATION)) ?? false;
    return new MessageEnvelope(id, headers.get(MessagingHeaders.MESSAGE_TYPE) ?? '', requireConfirmation, payload);
  }

  /** What is wrong with the headers of a message; empty when it is valid. */
  static validate({ headers }: Message): string[] {
    const { EXPLICIT_CONFIRMATION, MESSAGE_TYPE } = MessagingHeaders;
    const confirmation = headers.get(EXPLICIT_CONFIRMATION);
    const type = headers.get(MESSAGE_TYPE);
    const faults: string[] = [];
    if (confirmation === undefined) {
      faults.push(`Missing required header ${EXPLICIT_CONFIRMATION}`);
    } else if (parseBoolean(confirmation) === undefined) {
      faults.push(`Unexpected header value type for ${EXPLICIT_CONFIRMATION}. Expected Bool.`);
    }
    if (type === undefined) faults.push(`Missing required header ${MESSAGE_TYPE}`);
    else if (!type) faults.push(`Empty header value type for ${MESSAGE_TYPE}`);
    return faults;
  }

  /** Set when a handler has confirmed the message. */
  confirmationActivated = false;
  /** The listeners to whom it has been given, as they call themselves when they subscribe. */
  readonly heardBy = new Set<unknown>();

  constructor(
    readonly id: string | undefined,
    readonly payloadType: string,
    readonly requireConfirmation: boolean,
    readonly payload: string,
  ) {}
}

function parseBoolean(text: string | undefined): boolean | undefined {
  const word = text?.toLowerCase();
  return word === 'true' || (word === 'false' ? false : undefined);
}
