/** What many features show comes before the art of single ones. */
const first: readonly string[] = ['WidgetSidebar', 'BenefitIcons', 'UnifiedBenefitIcons', 'Ftue'];

export class PackagesPrioritization {
  order(ids: readonly string[]): string[] {
    return [...first.filter((id) => ids.includes(id)), ...ids.filter((id) => !first.includes(id))];
  }
}
