import { useStore } from 'zustand';
import { pageStack, topPage } from '../stack/pageStack';

/** Whether the lock lies over the pages. */
export const isLocked = () => topPage()?.row.staysOnTop === true;

export const useIsLocked = () => useStore(pageStack, isLocked);
