/*
 * Finds an indicator by its ID among the main and the sub specs and extracts the settings from its
 * defaults; an unknown ID throws, so callers needn't handle a missing result.
 */
import type { IndicatorKey } from '../config/IndicatorKey';
import { currentChartTheme } from '../createChart';
import { indicatorSettingsOf, type NamedIndicatorSettings } from './indicatorSettings';
import { indicatorSpecs } from './registry';

/** Returns the default settings of an indicator in the current theme. */
export function defaultIndicatorSettings({ id }: IndicatorKey): NamedIndicatorSettings {
  const spec = [...indicatorSpecs.main, ...indicatorSpecs.sub].find(({ key }) => key.id === id);
  if (!spec) throw new Error(`Unknown indicator: ${id}`);
  return indicatorSettingsOf(spec.defaults(currentChartTheme()));
}
