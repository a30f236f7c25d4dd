import { type ReactNode, useId, useState } from 'react';
import { popBackTo, usePage } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';
import { FactorField, type VerificationItem } from '@/views/security/verification';

/** A code that the change needs. */
export interface CodeRow extends VerificationItem {
  /** The field of the request that takes it. */
  readonly name: string;
  readonly title?: string;
}

const CODE_LENGTH = 6;

/** A code counts only for the address or number under which it was typed. */
const placeOf = ({ name, account }: CodeRow) => `${name} ${account ?? ''}`;

/** How the page says what came of the change. */
export interface PageWords {
  readonly placed: string;
  /** Says what the exchange has against it; `row` names the code that was wrong, where that is known. */
  readonly refuse: (message: string, row?: string) => void;
}

interface ChangePageProps {
  readonly title: string;
  /** What the change costs: withdrawals pause. */
  readonly warning: string;
  readonly rows: readonly CodeRow[];
  /** Whether everything above the codes is filled in. */
  readonly isFilled?: boolean;
  /** Fields above the codes. */
  readonly children?: ReactNode;
  /** Answers whether the change has come about, or can't be tried again from here. */
  readonly submit: (codes: Readonly<Record<string, string>>, words: PageWords) => Promise<boolean>;
  /** Where it leads once it has come about; back to the security centre unless given. */
  readonly leave?: () => void;
}

/** A page that changes how the account is protected, and asks for the proof that this takes. */
export function ChangePage({
  title,
  warning,
  rows,
  isFilled = true,
  children,
  submit,
  leave = () => popBackTo('/securityHome'),
}: ChangePageProps) {
  const t = useText();
  const formId = useId();
  const { close } = usePage();
  const { isBusy, run } = useBusy();
  const [codes, setCodes] = useState<Readonly<Record<string, string>>>({});
  const [focused, setFocused] = useState('');
  const [problem, setProblem] = useState({ message: '', row: '' });
  const refuse: PageWords['refuse'] = (message, row = rows.length === 1 ? rows[0]?.name : '') =>
    setProblem({ message, row: row ?? '' });
  const codeOf = (row: CodeRow) => codes[placeOf(row)] ?? '';
  const isComplete = (row: CodeRow) => codeOf(row).length === CODE_LENGTH;
  const isReady = isFilled && rows.every(isComplete);

  const goOnAfter = (row: CodeRow) =>
    setFocused(rows.find((other) => other !== row && !isComplete(other))?.name ?? '');

  function enter(row: CodeRow, code: string) {
    setCodes((typed) => ({ ...typed, [placeOf(row)]: code }));
    refuse('');
  }
  async function send() {
    refuse('');
    const isHere = watchPlace();
    const isChanged = await submit(Object.fromEntries(rows.map((row) => [row.name, codeOf(row)])), {
      placed: t('mine_changeSuccess'),
      refuse,
    });
    if (!isChanged) return;
    if (isHere()) leave();
    else close();
  }

  return (
    <PageFrame
      bar={<NavigationBar title={title} />}
      footer={
        <>
          <p role="alert" className="text-center text-12 text-danger not-empty:pb-3">
            {problem.row === '' && problem.message}
          </p>
          <Button
            type="submit"
            form={formId}
            label={t('mine_kycSubmit')}
            disabled={!isReady}
            loading={isBusy}
          />
        </>
      }
    >
      <form
        id={formId}
        onSubmit={(event) => {
          event.preventDefault();
          if (isReady) void run(send);
        }}
        onInput={({ target }) => {
          // A full code takes no more digits: `enter` hears of those that count.
          if ((target as HTMLInputElement).autocomplete !== 'one-time-code') refuse('');
        }}
        className="space-y-5 py-3"
      >
        <TipsBar>{warning}</TipsBar>
        {children}
        {rows.length > 0 && (
          <TitledSection title={t('mine_safeVerify')}>
            <div className="space-y-5 pt-2">
              {rows.map((row) => (
                <FactorField
                  key={row.name}
                  item={row}
                  title={
                    row.title ??
                    (row.type === 'google' ? t('mine_googleVerificationCode') : undefined)
                  }
                  value={codeOf(row)}
                  onChange={(code) => enter(row, code)}
                  onComplete={() => goOnAfter(row)}
                  error={problem.row === row.name ? problem.message : undefined}
                  autoFocus={focused === row.name}
                />
              ))}
            </div>
          </TitledSection>
        )}
      </form>
    </PageFrame>
  );
}
