import { localizeDecimalPoint } from '@/lib/numbers';

/** What a top-up costs: "1.5%", digit for digit. */
export const feeRateText = (percent: string | null): string =>
  `${percent === null ? '--' : localizeDecimalPoint(percent)}%`;
