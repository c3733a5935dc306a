import { enumTools } from '#core/records/enumTools';

export enum YesNo {
  No,
  Yes,
}
export const YesNoTools = enumTools('YesNo', YesNo);
