/*
 * Settles whether a reward was claimed by fetching the tasks of its kind again; a task that is
 * missing, or whose `claimed` is null, doesn't count as claimed.
 */
import { defineLookUp, titleWith } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { fetchTasks, type TaskKind } from './fetchTasks';

interface ClaimedReward {
  readonly id: string;
  readonly kind: TaskKind;
  /** Name of the task. */
  readonly shown?: string;
}

export const claimedRewardLookUp = defineLookUp('claimedReward', {
  title: ({ shown }: ClaimedReward) => titleWith(l10nTranslate('sending_reward'), shown),
  find: async ({ id, kind }) =>
    (await fetchTasks(kind)).some((task) => task.id === id && task.claimed === true),
});
