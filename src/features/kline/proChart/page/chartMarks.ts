import { createStore } from 'zustand/vanilla';

/** What is written beside the prices of every pro chart, until the app ends. */
export const chartMarks = createStore(() => ({ showsCountdown: true, showsHighLow: false }));
