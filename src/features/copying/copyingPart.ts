import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { onSignedIn } from '@/session';

/** The two sides of copy trading: those who can be copied, and what the user himself has there. */
export type CopyingPart = 'home' | 'mine';

const chosen = createStore<CopyingPart>(() => 'home');

onSignedIn(() => () => showCopyingPart('home'));

export const showCopyingPart = (part: CopyingPart) => chosen.setState(part, true);
export const useCopyingPart = () => useStore(chosen);
