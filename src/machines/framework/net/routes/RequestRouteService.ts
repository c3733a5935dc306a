/** The route of the last request and that of the next one. Both are empty at first. */
export class RequestRouteService {
  currentRoute = '';
  nextRoute = '';

  pushNext(route: string) {
    this.currentRoute = this.nextRoute;
    this.nextRoute = route;
  }
}
export { RequestRouteService as IRequestRouteService };
