/*
 * Opens the chart route, such as `/coinKline/spot`, with the symbol as parameter.
 */
import type { Listed } from '@/data/markets';
import { push } from '@/navigation';

export const openChart = ({ market, symbol }: Listed) => push(`/coinKline/${market}`, { symbol });
