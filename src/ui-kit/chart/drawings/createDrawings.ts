import type { ChartController } from '../ChartController';
import { ChartDrawings } from './ChartDrawings';
import type { Drawings } from './types';

/** Creates the drawings of a chart, empty at first. `load()` adds the saved ones. */
export const createDrawings = (chart: ChartController): Drawings => new ChartDrawings(chart);
