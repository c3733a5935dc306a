import { ExternalApiBase } from '#core/host/ExternalApiBase';

/** The two addresses of a message's video. The phone shell plays only plain files. */
export class InAppVideoUrls {
  constructor(
    readonly adaptiveUrl: string | undefined,
    readonly regularUrl: string | undefined,
  ) {}

  get canUseAdaptivePlayer(): boolean {
    return !ExternalApiBase.instance.isNative() && !!this.regularUrl?.endsWith('.mp4');
  }

  get hasAdaptiveUrl(): boolean {
    return !ExternalApiBase.instance.isNative() && !!this.adaptiveUrl;
  }

  get hasRegularUrl(): boolean {
    return !!this.regularUrl;
  }
}
