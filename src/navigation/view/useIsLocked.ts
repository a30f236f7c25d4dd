import { useStore } from 'zustand';
import { pageStack, topPage } from '../stack/pageStack';

/** Returns whether the lock screen covers the pages. */
export const isLocked = () => topPage()?.definition.staysOnTop === true;

export const useIsLocked = () => useStore(pageStack, isLocked);
