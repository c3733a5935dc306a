import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { FetchHttpBackend, type TakeTurn } from './FetchHttpBackend';
import { HttpBackend } from './HttpBackend';
import { HttpClient } from './HttpClient';
import { HttpClientFactory } from './HttpClientFactory';
import { HttpService } from './HttpService';
import { HttpSettingsProvider, IHttpSettingsProvider, VarnicaHttpSettings } from './HttpSettingsProvider';
import { IHttpService } from './IHttpService';
import { ClientLogHandler, ModuleLogger } from './ModuleLogger';
import { RequestsThrottler } from './RequestsThrottler';
import { WebProxySettings } from './WebProxySettings';
import { XHRHttpBackend } from './XHRHttpBackend';

export const createHttpBackend = (takeTurnAsync?: TakeTurn): HttpBackend =>
  typeof fetch === 'function' ? new FetchHttpBackend(undefined, takeTurnAsync) : new XHRHttpBackend();

export class HttpClientModule extends Module {
  load(builder: ContainerBuilder) {
    ModuleLogger.handler ??= new ClientLogHandler();
    builder.register(HttpBackend, () => createHttpBackend()).singleInstance();
    builder.registerType(HttpClientFactory).singleInstance().externallyOwned();
    builder
      .register(HttpClient, (scope) => scope.resolve(HttpClientFactory).create())
      .externallyOwned()
      .notUniquePerMoment(10);
    builder.registerType(HttpSettingsProvider).as(IHttpSettingsProvider);
    builder.registerType(VarnicaHttpSettings).singleInstance();
    builder.registerType(HttpService).as(IHttpService).singleInstance();
    builder.registerType(RequestsThrottler).singleInstance();
    builder.registerType(WebProxySettings).singleInstance();
  }
}
