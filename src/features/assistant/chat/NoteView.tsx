/*
 * Shows a note as text and, if it reports a problem, adds the one button that helps to solve it.
 * The kind of the note decides both: missing assets lead to a deposit, a missing futures account
 * to opening one, and the other problems to a trading plan.
 */
import { checkFuturesAccountOpen, go, mainLocation } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Markdown } from '@/ui-kit/Markdown/Markdown';
import { chooseDepositMethod } from '@/views/deposits';
import { ANALYSES } from '../analyses';
import { ActionBar } from '../cards/ActionBar';
import { openAnswerLink } from '../openAnswerLink';
import { usePanel } from '../panel/PanelContext';
import type { AnalysisProblem, Note } from './ChatState';
import { displayedChat } from './chats';
import { loadChat } from './loadChat';
import { useStartAnalysis } from './useStartAnalysis';

/**
 * Typed as a full `Record`, so a new problem without a text doesn't compile.
 */
const TEXTS: Readonly<Record<AnalysisProblem, string>> = {
  noAssets: 'ai_aiDepositTips',
  noFuturesAccount: 'ai_aiOpenFuturesTips',
  noPositions: 'ai_aiNoPositionTips',
  noHistory: 'ai_aiInsufficientDataHint',
};

/** Shows a welcome message, or why an analysis can't start yet, with a button for the next step. */
export function NoteView({ note }: { note: Note }) {
  const t = useText();
  if (note.kind === 'welcome') return <Markdown text={note.text} onLink={openAnswerLink} />;
  const featureTitle = t(ANALYSES[note.analysis].title);
  return (
    <div className="flex flex-col items-start gap-2">
      <p>{t(TEXTS[note.kind], { featureTitle })}</p>
      <NextStepButton note={note} />
    </div>
  );
}

/**
 * `welcome` notes must not get here, as they would fall through to the trading plan.
 */
function NextStepButton({ note: { id, kind, writtenAt } }: { note: Note }) {
  const t = useText();
  const panel = usePanel();
  const startAnalysis = useStartAnalysis();
  const openFutures = () => {
    // Asks users without a futures account whether to open one.
    if (!checkFuturesAccountOpen()) return;
    // Closed only once the check has passed; otherwise the user stays in the conversation.
    panel.close();
    go(mainLocation('futures'));
  };
  const deposit = () =>
    chooseDepositMethod('', () => {
      // Looked up when the callback runs, since another conversation may be displayed by then.
      const chat = displayedChat();
      if (chat) void loadChat(chat.key);
    });
  const buttonProps = { kind: 'tonal', size: 'extraSmall', fit: 'loose' } as const;
  if (kind === 'noAssets') {
    return <Button {...buttonProps} label={t('home_deposit')} onClick={deposit} />;
  }
  if (kind === 'noFuturesAccount') {
    return <Button {...buttonProps} label={t('trade_enableFuture')} onClick={openFutures} />;
  }
  // Remaining kinds: `noPositions` and `noHistory`.
  const plan = {
    id: 'trading-plan',
    label: t('ai_aiFunctionMenuTitle2'),
    run: () => startAnalysis('RECOMMENDED_TRADING_PLAN_GENERATION'),
  };
  return <ActionBar cardKey={`local:${id}`} writtenAt={writtenAt} actions={[plan]} />;
}
