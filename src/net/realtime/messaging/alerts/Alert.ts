export enum AlertType {
  UnknownException,
}

export interface IAlertChunksBuilder {
  buildChunks(text: string, limit: number): string[];
}

export class AlertChunksBuilder implements IAlertChunksBuilder {
  buildChunks(text: string, limit: number): string[] {
    const count = Math.ceil(text.length / limit);
    return Array.from({ length: count }, (_, index) => text.slice(index * limit, (index + 1) * limit));
  }
}

export class AlertAttachment {
  constructor(
    private readonly text: string,
    private readonly chunksBuilder: IAlertChunksBuilder = new AlertChunksBuilder(),
  ) {}

  getFull(): string {
    return this.text;
  }

  getChunks(limit: number): string[] {
    return this.chunksBuilder.buildChunks(this.text, limit);
  }
}

export class Alert {
  constructor(
    readonly attachment: AlertAttachment,
    readonly alertType = AlertType.UnknownException,
  ) {}
}
