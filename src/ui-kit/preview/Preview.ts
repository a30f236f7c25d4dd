import type { ReactNode } from 'react';

/** Variants and states of a component, by name. The default export of a `*.preview.tsx` file. */
export type Preview = Record<string, ReactNode | (() => ReactNode)>;
