import { type ComponentType, Suspense } from 'react';
import { lazyPart } from '@/navigation';

type LoadSection = () => Promise<ComponentType>;

let load: LoadSection | null = null;

/**
 * Called at start-up with the function that loads copy trading, so that other pages can show it.
 */
export const provideCopyTrading = (loadSection: LoadSection) => {
  load = loadSection;
};

const Nothing = () => null;
const Section = lazyPart(async () => (await load?.()) ?? Nothing);

/** The copy trading page without its frame. */
export const CopyTradingSection = () => (
  <Suspense>
    <Section />
  </Suspense>
);
