import type { ReactNode } from 'react';

/** What a part shows of itself: one entry for each variant or state. A `*.preview.tsx` exports it as default. */
export type Preview = Record<string, ReactNode | (() => ReactNode)>;
