import { useEffect, useEffectEvent, useState } from 'react';
import { type QuickEntry, useQuickEntries } from '@/data/quickEntries';
import { push, usePage } from '@/navigation';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { SearchBar } from '@/ui-kit/SearchField/SearchBar';
import { EntryIcon, openEntry } from '@/views/quickEntries';
import { CategoryBrowser } from '../CategoryBrowser';
import { EntryCell } from '../EntryCell';
import { FoundEntries, keywordOf } from '../FoundEntries';

const renderCell = (entry: QuickEntry) => (
  <EntryCell entry={entry} onClick={() => openEntry(entry)} />
);

/** Lists all shortcuts. A tap opens one. */
export function QuickEntriesScreen() {
  const { close } = usePage();
  const [text, setText] = useState('');
  const entries = useQuickEntries();
  const reload = useEffectEvent(entries.refetch);
  useEffect(() => void reload(), []);
  const keyword = keywordOf(text);
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={
        <SearchBar
          value={text}
          onChange={setText}
          onCancel={() => (text ? setText('') : close())}
        />
      }
    >
      <LoadState of={entries}>
        {({ all, selected }) =>
          keyword ? (
            <FoundEntries entries={all} keyword={keyword}>
              {renderCell}
            </FoundEntries>
          ) : (
            <>
              <ChosenEntries entries={selected} />
              <CategoryBrowser entries={all}>{renderCell}</CategoryBrowser>
            </>
          )
        }
      </LoadState>
    </PageFrame>
  );
}

function ChosenEntries({ entries }: { readonly entries: readonly QuickEntry[] }) {
  const t = useText();
  const isSignedIn = useIsSignedIn();
  return (
    <section className="px-4">
      <h1 className="py-3 font-semibold text-16">{t('home_quickEntry')}</h1>
      <div className="flex h-14 items-center gap-2 rounded-xl border ps-1 pe-3">
        <div className="fading-end flex min-w-0 flex-1 overflow-x-auto [scrollbar-width:none]">
          {entries.map((entry) => (
            <PressableSurface
              key={entry.id}
              aria-label={entry.title}
              onClick={() => openEntry(entry)}
              className="grid size-10 shrink-0 place-items-center rounded-lg"
            >
              <EntryIcon prefersImage entry={entry} />
            </PressableSurface>
          ))}
        </div>
        {isSignedIn && (
          <Button
            kind="accent"
            size="extraSmall"
            fit="loose"
            label={t('common_edit')}
            onClick={() => push('/quickEntryEdit')}
          />
        )}
      </div>
    </section>
  );
}
