import { checkFuturesAccountOpen, go, mainLocation } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Markdown } from '@/ui-kit/Markdown/Markdown';
import { chooseDepositWay } from '@/views/deposits';
import { ANALYSES } from '../analyses';
import { ActionBar } from '../cards/ActionBar';
import { openWebPage } from '../openWebPage';
import { usePanel } from '../panel/PanelContext';
import type { Note, Obstacle } from './ChatView';
import { shownChat } from './chats';
import { loadChat } from './loadChat';
import { useStartAnalysis } from './useStartAnalysis';

const TEXTS: Readonly<Record<Obstacle, string>> = {
  noAssets: 'ai_aiDepositTips',
  noFuturesAccount: 'ai_aiOpenFuturesTips',
  noPositions: 'ai_aiNoPositionTips',
  noHistory: 'ai_aiInsufficientDataHint',
};

/** What the app says in the assistant's name: a welcome, or why an analysis has to wait, and the way on. */
export function NoteView({ note }: { note: Note }) {
  const t = useText();
  if (note.kind === 'welcome') return <Markdown text={note.text} onLink={openWebPage} />;
  const featureTitle = t(ANALYSES[note.analysis].title);
  return (
    <div className="flex flex-col items-start gap-2">
      <p>{t(TEXTS[note.kind], { featureTitle })}</p>
      <WayOn note={note} />
    </div>
  );
}

function WayOn({ note: { id, kind, writtenAt } }: { note: Note }) {
  const t = useText();
  const panel = usePanel();
  const start = useStartAnalysis();
  const openFutures = () => {
    // Whoever has none yet is asked whether to open one.
    if (!checkFuturesAccountOpen()) return;
    panel.close();
    go(mainLocation('futures'));
  };
  const deposit = () =>
    chooseDepositWay('', () => {
      const chat = shownChat();
      if (chat) void loadChat(chat.key);
    });
  const look = { kind: 'tonal', size: 'extraSmall', fit: 'loose' } as const;
  if (kind === 'noAssets') {
    return <Button {...look} label={t('home_deposit')} onClick={deposit} />;
  }
  if (kind === 'noFuturesAccount') {
    return <Button {...look} label={t('trade_enableFuture')} onClick={openFutures} />;
  }
  const plan = {
    id: 'trading-plan',
    label: t('ai_aiFunctionMenuTitle2'),
    run: () => start('RECOMMENDED_TRADING_PLAN_GENERATION'),
  };
  return <ActionBar cardKey={`local:${id}`} writtenAt={writtenAt} actions={[plan]} />;
}
