import { Logger } from '#core/logging/Logger';
import { int, json, string, type Type, type ValueOf } from '#core/records/fields';
import { InvalidResponseException } from '#net/http/httpErrors';
import { readRecord } from '#net/http/readJson';
import type { BodyReader, IResponseSerializer, IServerCommunicator } from '#net/http/rpc/IServerCommunicator';
import { UniformResponse } from '#net/http/rpc/UniformResponse';
import { ServerType } from '../../enums/ServerType';
import { UserProfileErrorException } from './apiErrors';

/** The failure record of the servers that answer with bare records. */
class ErrorRecord {
  resultCode = int();
  code = int();
  incidentId = string();
}
export class CodeRecord extends ErrorRecord {
  errorCode = int();
  errorDescription = string();
}
class WrappedAnswer extends CodeRecord {
  data = json();
}

/** Unless a subclass says otherwise, a success is the bare record and a failure a `CodeRecord`. */
export abstract class ServerCommunicator implements IServerCommunicator {
  constructor(readonly serverType: ServerType | string) {}

  processResponse<T extends Type>(type: T, body: string, serializer: IResponseSerializer): UniformResponse<ValueOf<T>> {
    return new UniformResponse(serializer.deserialize(type, body));
  }

  processErrorResponse<T extends Type>(_type: T, readBody: BodyReader, statusCode?: number) {
    const answer = readBody(CodeRecord);
    const errorCode = this.getErrorCode(answer, statusCode);
    if (!errorCode) throw new InvalidResponseException("Response couldn't be deserialized and error code == 0");
    return refusal<ValueOf<T>>(errorCode, answer);
  }

  getErrorCode(answer: Partial<CodeRecord> | undefined, statusCode = 0): number {
    return answer?.errorCode || answer?.resultCode || answer?.code || statusCode;
  }
}

/** Reads the answers of servers that send the bare record. */
export class EmptyServerCommunicator extends ServerCommunicator {
  override processErrorResponse<T extends Type>(_type: T, readBody: BodyReader, statusCode?: number) {
    const answer = readBody(ErrorRecord);
    const errorCode = this.getErrorCode(answer, statusCode);
    if (!errorCode) throw new InvalidResponseException("Response couldn't be deserialized");
    return refusal<ValueOf<T>>(errorCode, answer);
  }
}

/** Reads the answers of servers that send `{ errorCode, errorDescription, data }`. */
export class WrappedResponseServerCommunicator extends ServerCommunicator {
  private readonly log = new Logger('WrappedResponseServerCommunicator');

  override processResponse<T extends Type>(type: T, body: string, serializer: IResponseSerializer) {
    const answer = serializer.deserialize(WrappedAnswer, body);
    const readData = () => readRecord(type, answer?.data);
    const errorCode = this.getErrorCode(answer);
    // Unreadable data beside an error code must not hide that code.
    return errorCode ? refusal(errorCode, answer, this.tryRead(readData)) : new UniformResponse(readData());
  }

  override processErrorResponse<T extends Type>(type: T, readBody: BodyReader, statusCode?: number) {
    return super.processErrorResponse(type, (record) => this.tryRead(() => readBody(record)), statusCode);
  }

  private tryRead<T>(read: () => T): T | undefined {
    try {
      return read();
    } catch (error) {
      this.log.warn(`A refusal of ${this.serverType} could not be read`, error);
      return undefined;
    }
  }
}

export class UserProfileServerCommunicator extends ServerCommunicator {
  /** The one code that this server sends with a success status. */
  private static readonly profileError = -11;

  constructor() {
    super(ServerType.UserProfile);
  }

  override processResponse<T extends Type>(type: T, body: string, serializer: IResponseSerializer) {
    const errorCode = this.getErrorCode(serializer.deserialize(CodeRecord, body));
    if (errorCode === UserProfileServerCommunicator.profileError) throw new UserProfileErrorException(errorCode);
    return super.processResponse(type, body, serializer);
  }
}

/** The texts of a refusal are cut to this length, because they go into failures, logs and reports. */
const maxTextLength = 500;

function refusal<T>(errorCode: number, answer: Partial<CodeRecord> | undefined, data?: T) {
  const response = new UniformResponse(data, errorCode, answer?.errorDescription?.slice(0, maxTextLength));
  response.incidentId = answer?.incidentId?.slice(0, maxTextLength);
  return response;
}
