import type { IndicatorKey } from '../config/IndicatorKey';
import { currentChartTheme } from '../createChart';
import { indicatorSpecs } from './registry';
import { type NamedStudy, studyOf } from './studies';

/** What an indicator starts with, in the look in force. */
export function usualStudy({ id }: IndicatorKey): NamedStudy {
  const spec = [...indicatorSpecs.main, ...indicatorSpecs.sub].find(({ key }) => key.id === id);
  if (!spec) throw new Error(`no indicator ${id}`);
  return studyOf(spec.defaults(currentChartTheme()));
}
