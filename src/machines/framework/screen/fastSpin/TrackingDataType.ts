import { enumTools } from '#core/records/enumTools';

export enum TrackingDataType {
  FastSpin,
}
export const TrackingDataTypeTools = enumTools('TrackingDataType', TrackingDataType, { FastSpin: 'FAST_SPIN' });
