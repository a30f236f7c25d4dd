import type { ReactNode, RefObject } from 'react';
import { createStore } from 'zustand/vanilla';
import { waitForStore } from '@/lib/waitForStore';
import { log } from '@/platform/log';
import type { TourSide } from './placeTourCard';

/** State and actions of the tour, for the card of a step. */
export interface TourControl {
  /** Position among the steps on the screen, from 1. */
  readonly order: number;
  /** Number of steps on the screen. */
  readonly count: number;
  readonly previous: (() => void) | undefined;
  /** Undefined on the last step. */
  readonly next: (() => void) | undefined;
  readonly finish: () => void;
}

export interface TourStepOptions {
  group: string;
  order: number;
  /** Renders the explanation of the target, usually a `TourCard`. */
  card: (tour: TourControl) => ReactNode;
  cardWidth?: number | undefined;
  /** Side of the target on which the card is displayed. By default see `findTourSide`. */
  side?: TourSide | undefined;
  gap?: number | undefined;
  /** Additional text on the opposite side of the target, as wide as the screen. */
  hint?: ReactNode;
  /** Distance in pixels between the target and the edge of the bright area around it. */
  padding?: number | undefined;
  radius?: number | undefined;
  /** Called when the user taps the target. By default this ends the tour. */
  onTargetTap?: (() => void) | undefined;
}

export interface TourStepEntry extends TourStepOptions {
  /** Contains the target as its only child. */
  readonly frame: RefObject<HTMLElement | null>;
}

interface Tour {
  /** Steps of all groups that are on the screen, sorted by `order`. */
  readonly steps: readonly TourStepEntry[];
  readonly running: { readonly group: string; readonly order: number } | null;
  readonly completed: readonly string[];
}

export const tourStore = createStore<Tour>(() => ({ steps: [], running: null, completed: [] }));

const stepsOf = (group: string) =>
  tourStore.getState().steps.filter((step) => step.group === group);

/**
 * Adds a step, and replaces the one with the same `group` and `order`. Returns the function that
 * removes the step.
 */
export function addTourStep(step: TourStepEntry): () => void {
  const isSame = (other: TourStepEntry) => other.group === step.group && other.order === step.order;
  tourStore.setState(({ steps }) => ({
    steps: [...steps.filter((other) => !isSame(other)), step].sort((a, b) => a.order - b.order),
  }));
  return () =>
    tourStore.setState(({ steps }) => ({ steps: steps.filter((other) => other !== step) }));
}

/**
 * Starts the tour of a group, with the steps that are on the screen. Returns false if there are
 * none, or if the user has already finished or closed the tour since the app was started. `again`
 * starts it even then.
 */
export function startTour(group: string, { again = false } = {}): boolean {
  const [first] = stepsOf(group);
  const isCompleted = tourStore.getState().completed.includes(group);
  if (!first) log.warning(`Starting the tour failed: no step of ${group} is on the screen`);
  if (!first || (isCompleted && !again)) return false;
  tourStore.setState({ running: first });
  return true;
}

/** Starts a tour, even if the user has already seen it. Resolves when they finish or close it. */
export async function showTour(group: string): Promise<void> {
  if (!startTour(group, { again: true })) return;
  await waitForStore(tourStore, ({ running }) => running?.group !== group);
}

export function finishTour() {
  tourStore.setState(({ running, completed }) => ({
    running: null,
    completed: running ? [...new Set([...completed, running.group])] : completed,
  }));
}

const show = (step: TourStepEntry | undefined) =>
  step ? tourStore.setState({ running: step }) : finishTour();

/** Ends the tour if there is no further step. */
function showNextTourStep() {
  const { running } = tourStore.getState();
  if (running) show(stepsOf(running.group).find(({ order }) => order > running.order));
}

function showPreviousTourStep() {
  const { running } = tourStore.getState();
  if (running) show(stepsOf(running.group).findLast(({ order }) => order < running.order));
}

/** Returns the current step with the state and actions for its card. Null if no tour is running. */
export function currentTourStep({ steps, running }: Tour) {
  const groupSteps = steps.filter((step) => step.group === running?.group);
  const index = groupSteps.findIndex((step) => step.order === running?.order);
  const step = groupSteps[index];
  if (!step) return null;
  const control: TourControl = {
    order: index + 1,
    count: groupSteps.length,
    previous: index > 0 ? showPreviousTourStep : undefined,
    next: index < groupSteps.length - 1 ? showNextTourStep : undefined,
    finish: finishTour,
  };
  return { step, control };
}
