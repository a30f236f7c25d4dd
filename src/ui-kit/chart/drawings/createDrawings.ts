import type { ChartController } from '../ChartController';
import { ChartDrawings } from './ChartDrawings';
import type { Drawings } from './types';

/** Without any drawing yet: `load` brings those that are kept. */
export const createDrawings = (chart: ChartController): Drawings => new ChartDrawings(chart);
