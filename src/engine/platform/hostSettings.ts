import { ExternalApiBase } from '#core/host/ExternalApiBase';
import { WrapperClientConfigTools } from '#core/host/WrapperClientConfigTools';

/** Whether the client runs in the phone shell, where there is no browser. */
export const isNative = () => ExternalApiBase.instance.isNative();

export const clientConfigInt = (key: string, defaultValue: number) =>
  WrapperClientConfigTools.getInt(ExternalApiBase.instance.getClientConfig(), key, defaultValue);
