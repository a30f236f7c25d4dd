import type { ReactNode, RefObject } from 'react';
import { createStore } from 'zustand/vanilla';
import { untilStore } from '@/lib/untilStore';
import { log } from '@/platform/log';
import type { TourSide } from './placeTourCard';

/** What the card of a step can do. */
export interface TourControl {
  /** The place of the step among those on screen, from 1 on. */
  readonly order: number;
  /** How many steps the tour has. */
  readonly count: number;
  readonly previous: (() => void) | undefined;
  /** Undefined on the last step. */
  readonly next: (() => void) | undefined;
  readonly finish: () => void;
}

export interface TourStepOptions {
  group: string;
  order: number;
  /** What is said about the target: a `TourCard`, as a rule. */
  card: (tour: TourControl) => ReactNode;
  cardWidth?: number | undefined;
  /** Where the card stands; by default where there is most room. */
  side?: TourSide | undefined;
  gap?: number | undefined;
  /** A second remark, on the other side of the target, as wide as the screen. */
  hint?: ReactNode;
  /** By how much the light patch is larger than the target. */
  padding?: number | undefined;
  radius?: number | undefined;
  /** Tapping the target ends the tour unless this is given. */
  onTargetTap?: (() => void) | undefined;
}

export interface TourStepEntry extends TourStepOptions {
  /** Holds the target as its only child. */
  readonly frame: RefObject<HTMLElement | null>;
}

interface Tour {
  /** The steps on screen, of all groups, in the order of their numbers. */
  readonly steps: readonly TourStepEntry[];
  readonly running: { readonly group: string; readonly order: number } | null;
  readonly completed: readonly string[];
}

export const tourStore = createStore<Tour>(() => ({ steps: [], running: null, completed: [] }));

const stepsOf = (group: string) =>
  tourStore.getState().steps.filter((step) => step.group === group);

/** A number stands for one step: the latest that took it. */
export function addTourStep(step: TourStepEntry): () => void {
  const isSame = (other: TourStepEntry) => other.group === step.group && other.order === step.order;
  tourStore.setState(({ steps }) => ({
    steps: [...steps.filter((other) => !isSame(other)), step].sort((a, b) => a.order - b.order),
  }));
  return () =>
    tourStore.setState(({ steps }) => ({ steps: steps.filter((other) => other !== step) }));
}

/**
 * Leads the user through the steps of a group that are on screen. Answers whether it has begun: a
 * tour that was seen to its end, or left, is shown anew only when `again` says so.
 */
export function startTour(group: string, { again = false } = {}): boolean {
  const [first] = stepsOf(group);
  const isCompleted = tourStore.getState().completed.includes(group);
  if (!first) log.warning(`The tour ${group} has no step on screen`);
  if (!first || (isCompleted && !again)) return false;
  tourStore.setState({ running: first });
  return true;
}

/** Shows a tour, also to whoever has seen it; ends when the user has seen or left it. */
export async function showTour(group: string): Promise<void> {
  if (!startTour(group, { again: true })) return;
  await untilStore(tourStore, ({ running }) => running?.group !== group);
}

export function finishTour() {
  tourStore.setState(({ running, completed }) => ({
    running: null,
    completed: running ? [...new Set([...completed, running.group])] : completed,
  }));
}

const show = (step: TourStepEntry | undefined) =>
  step ? tourStore.setState({ running: step }) : finishTour();

/** After the last step the tour ends. */
function showNextTourStep() {
  const { running } = tourStore.getState();
  if (running) show(stepsOf(running.group).find(({ order }) => order > running.order));
}

function showPreviousTourStep() {
  const { running } = tourStore.getState();
  if (running) show(stepsOf(running.group).findLast(({ order }) => order < running.order));
}

/** The step that is shown now, and what can be done from it. */
export function currentTourStep({ steps, running }: Tour) {
  const group = steps.filter((step) => step.group === running?.group);
  const index = group.findIndex((step) => step.order === running?.order);
  const step = group[index];
  if (!step) return null;
  const control: TourControl = {
    order: index + 1,
    count: group.length,
    previous: index > 0 ? showPreviousTourStep : undefined,
    next: index < group.length - 1 ? showNextTourStep : undefined,
    finish: finishTour,
  };
  return { step, control };
}
