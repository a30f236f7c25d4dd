import { useQuickEntries } from '@/data/quickEntries';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { EntryGrid, EntrySkeleton } from './tiles';

/** Replaces the account's details while no user is signed in. */
export function Welcome() {
  const t = useText();
  const entries = useQuickEntries();
  return (
    <>
      <h1 className="mt-4 font-bold text-24">{t('home_welcome')}</h1>
      <p className="mt-2 text-14 text-secondary">{t('home_welcomeSubtitle')}</p>
      <Button
        label={t('mine_loginRegister')}
        onClick={() => push('/login')}
        className="mt-6 mb-5"
      />
      {entries.data?.selected.length !== 0 && (
        <Card className="px-3 pt-4 pb-3">
          <h2 className="mb-2 px-1 font-semibold text-14">{t('home_quickEntry')}</h2>
          <LoadState of={entries} compact loading={<EntrySkeleton />}>
            {({ selected }) => <EntryGrid entries={selected} />}
          </LoadState>
        </Card>
      )}
    </>
  );
}
