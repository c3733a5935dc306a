import { service } from '#core/di/service';

/** What an automation run can have the client do. Each is registered under the name of its class. */
export interface IHttpCommand {
  /** The value is already parsed from JSON. Gives a JSON text, or nothing. */
  execute(value?: unknown): string | void;
}
export const IHttpCommand = service<IHttpCommand>('IHttpCommand');
