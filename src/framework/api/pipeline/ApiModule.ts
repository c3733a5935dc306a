import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IHttpClientConfigurator } from '#net/http/IHttpClientConfigurator';
import { IRequestConveyor, IRequestConveyorWithAnalytics } from './IRequestConveyor';
import { IUriResolver } from './IUriResolver';
import { HttpResponseHolder, RecentHttpResponses } from './RecentHttpResponses';
import { RequestConveyor, RequestConveyorWithAnalytics } from './RequestConveyor';
import { AnalyticsRequestProcessor, IRequestProcessor, NetworkStatusRequestProcessor } from './requestProcessors';
import { SessionHeadersHttpClientConfigurator } from './SessionHeadersHttpClientConfigurator';
import { ApiSettings, UriResolver } from './UriResolver';

/** Registers the request pipeline. It needs `HttpClientModule`, `SessionModule` and the dynamic configuration. */
export class ApiModule extends Module {
  private baseUrl = '';

  setBaseUrl(baseUrl: string | undefined): this {
    this.baseUrl = baseUrl ?? '';
    return this;
  }

  load(builder: ContainerBuilder) {
    builder.registerInstance(new ApiSettings(this.baseUrl));
    builder.registerType(UriResolver).as(IUriResolver).singleInstance();
    builder.registerType(SessionHeadersHttpClientConfigurator).as(IHttpClientConfigurator).singleInstance();
    builder.registerType(NetworkStatusRequestProcessor).as(IRequestProcessor).singleInstance();
    builder.registerType(AnalyticsRequestProcessor).as(IRequestProcessor).singleInstance();
    builder.registerType(RequestConveyor).as(IRequestConveyor).singleInstance();
    builder.registerType(RequestConveyorWithAnalytics).as(IRequestConveyorWithAnalytics).singleInstance();
    builder
      .register(RecentHttpResponses, () => (HttpResponseHolder.recent = new RecentHttpResponses()))
      .singleInstance();
  }
}
