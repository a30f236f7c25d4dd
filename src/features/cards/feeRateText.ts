import { localizeDecimalPoint } from '@/lib/numbers';

/** Formats the fee of a top-up without rounding, such as "1.5%". */
export const feeRateText = (percent: string | null): string =>
  `${percent === null ? '--' : localizeDecimalPoint(percent)}%`;
