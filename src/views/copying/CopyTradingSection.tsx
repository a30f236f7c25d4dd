import { type ComponentType, Suspense } from 'react';
import { lazyPart } from '@/navigation';

type LoadSection = () => Promise<ComponentType>;

let load: LoadSection | null = null;

/** Called at start-up, with copy trading as a part of another page. */
export const provideCopyTrading = (section: LoadSection) => {
  load = section;
};

const Nothing = () => null;
const Section = lazyPart(async () => (await load?.()) ?? Nothing);

/** All of copy trading but the frame of its own page. */
export const CopyTradingSection = () => (
  <Suspense>
    <Section />
  </Suspense>
);
