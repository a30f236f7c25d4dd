import { lookUp } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { fetchTasks, type TaskKind } from './fetchTasks';

export const findClaimedReward = lookUp('claimedReward', {
  title: () => l10nTranslate('sending_reward'),
  find: async ({ id, kind }: { readonly id: string; readonly kind: TaskKind }) =>
    (await fetchTasks(kind)).some((task) => task.id === id && task.claimed === true),
});
