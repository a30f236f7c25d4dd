import { queryOptions } from '@tanstack/react-query';
import { rememberedQuery } from '@/data/remembered';
import { anything, record } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import { APP_VERSION } from '@/platform/config';
import { answerOfUser } from '@/platform/storage';
import type { LocaleTag } from '@/texts';
import { readEntryConfig } from './EntryConfig';
import { flagOf, idsOf } from './looseValues';

const FRESH_TIME_MS = 60_000;

/** Kept as it was sent: a later version of the app may understand more of it. */
export const entryConfigQuery = (locale: LocaleTag) =>
  queryOptions({
    queryKey: ['quickEntries', 'config', locale],
    ...rememberedQuery(`home_quick_entries_${locale}`, anything, async () =>
      dataOrThrow(
        await post('/operations/api/app/common/app_config_data_v7', { body: {}, read: anything }),
      ),
    ),
    select: readEntryConfig,
    staleTime: FRESH_TIME_MS,
  });

const readChoice = record({ items: idsOf, homeVisible: (value) => flagOf(value, true) });

/** What one user has put on the home page, by number and in order. */
export type EntryChoice = ReturnType<typeof readChoice>;

export const fetchEntryChoice = () =>
  get('/operations/api/app_kingkong/user', {
    query: { appVersion: APP_VERSION },
    read: readChoice,
  });

export const entryChoiceQuery = (uid: string) =>
  queryOptions({
    queryKey: ['quickEntries', 'choice', uid],
    ...rememberedQuery(answerOfUser('home_quick_entries', uid), readChoice, () =>
      fetchEntryChoice().then(dataOrThrow<EntryChoice>),
    ),
    staleTime: FRESH_TIME_MS,
  });
