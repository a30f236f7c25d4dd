import { useStore } from 'zustand';
import { pageStack } from '../stack/pageStack';

/** Whether the lock lies over the pages. */
export const useIsLocked = () =>
  useStore(pageStack, ({ pages }) => pages.at(-1)?.row.staysOnTop === true);
