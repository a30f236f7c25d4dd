import { QueryClient } from '@tanstack/react-query';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { readEntryConfig } from './EntryConfig';
import { entryCatalogueQuery, updateCachedEntryChoice } from './entryQueries';
import { arrangeEntries } from './useQuickEntries';

let server: TestExchange;
beforeAll(async () => {
  for (const method of ['debug', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  server = await startTestExchange();
  await connectTo(server);
  await signInTo(server);
});
afterAll(() => server.close());

test('shows the default shortcuts to a user without a catalogue, until the user chooses others', async () => {
  const path = '/operations/api/app_kingkong/user/catalog';
  const responses = [{ path, code: '0', data: null, times: 9 }];
  await server.request('sandbox/scenario', { name: 'default', responses });
  const config = readEntryConfig({
    quick_entries: [1, 2, 3].map((id) => ({ id, title: `${id}` })),
    kingkong: { entryIds: [2, 1] },
  });
  const client = new QueryClient();
  const query = entryCatalogueQuery('1', 'en-US');
  const displayedEntries = async () => {
    const catalogue = query.select?.(await client.fetchQuery({ ...query, staleTime: 0 })) ?? null;
    const viewer = { locale: 'en-US', isSignedIn: true, catalogue } as const;
    const { selected, isOnHome } = arrangeEntries(config, viewer);
    return { ids: selected.map(({ id }) => id), isOnHome };
  };
  expect(await displayedEntries()).toEqual({ ids: [2, 1], isOnHome: true });
  await updateCachedEntryChoice(client, '1', { homeVisible: false });
  expect(await displayedEntries()).toEqual({ ids: [2, 1], isOnHome: false });
  await updateCachedEntryChoice(client, '1', { items: [3] });
  expect(await displayedEntries()).toEqual({ ids: [3], isOnHome: false });
  await updateCachedEntryChoice(client, '1', { items: [] });
  expect(await displayedEntries()).toEqual({ ids: [], isOnHome: false });
});
