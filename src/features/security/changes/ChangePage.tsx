import { type ReactNode, useId, useState } from 'react';
import { popBackTo, usePage } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';
import { FactorField, type VerificationItem } from '@/views/security/verification';

/** Verification code that the change requires. */
export interface RequestedCode extends VerificationItem {
  /** Name of the code's field in the request. */
  readonly name: string;
  readonly title?: string;
}

const CODE_LENGTH = 6;

/**
 * Returns the key under which a typed code is stored. It includes the email address or phone number
 * to which the code was sent, as the code isn't valid for any other.
 */
const codeKeyOf = ({ name, account }: RequestedCode) => `${name} ${account ?? ''}`;

/** How the page shows the outcome of the change. */
export interface OutcomeDisplay {
  /** Message after a successful change. */
  readonly placed: string;
  /** Shows why the change was refused. `row` is the `name` of the wrong code, if known. */
  readonly showProblem: (message: string, row?: string) => void;
}

interface ChangePageProps {
  readonly title: string;
  /** Warning about the consequences of the change, such as paused withdrawals. */
  readonly warning: string;
  readonly rows: readonly RequestedCode[];
  /** Whether all fields above the codes are filled in. */
  readonly isFilled?: boolean;
  /** Fields above the codes. */
  readonly children?: ReactNode;
  /**
   * Sends the change. Returns whether the page can close, because the change went through or can't
   * be tried again here.
   */
  readonly submit: (
    codes: Readonly<Record<string, string>>,
    display: OutcomeDisplay,
  ) => Promise<boolean>;
  /**
   * Called when the user is still on the page after a successful change. By default, the app
   * returns to the security centre.
   */
  readonly onChanged?: () => void;
}

/** Page for changing a security setting, with fields for the codes that the change requires. */
export function ChangePage({
  title,
  warning,
  rows,
  isFilled = true,
  children,
  submit,
  onChanged = () => popBackTo('/securityHome'),
}: ChangePageProps) {
  const t = useText();
  const formId = useId();
  const { close } = usePage();
  const { isBusy, run } = useBusy();
  const [codes, setCodes] = useState<Readonly<Record<string, string>>>({});
  const [focused, setFocused] = useState('');
  const [problem, setProblem] = useState({ message: '', row: '' });
  const showProblem: OutcomeDisplay['showProblem'] = (
    message,
    row = rows.length === 1 ? rows[0]?.name : '',
  ) => setProblem({ message, row: row ?? '' });
  const codeOf = (row: RequestedCode) => codes[codeKeyOf(row)] ?? '';
  const isComplete = (row: RequestedCode) => codeOf(row).length === CODE_LENGTH;
  const isReady = isFilled && rows.every(isComplete);

  const focusNextAfter = (row: RequestedCode) =>
    setFocused(rows.find((other) => other !== row && !isComplete(other))?.name ?? '');

  function changeCode(row: RequestedCode, code: string) {
    setCodes((typed) => ({ ...typed, [codeKeyOf(row)]: code }));
    showProblem('');
  }
  async function send() {
    showProblem('');
    const isStillHere = createStillHereCheck();
    const canClose = await submit(Object.fromEntries(rows.map((row) => [row.name, codeOf(row)])), {
      placed: t('mine_changeSuccess'),
      showProblem,
    });
    if (!canClose) return;
    if (isStillHere()) onChanged();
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
          // Typing clears the error, but not in code fields: they ignore further digits once they
          // are full, and `changeCode` clears the error when a code really changes.
          if ((target as HTMLInputElement).autocomplete !== 'one-time-code') showProblem('');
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
                  onChange={(code) => changeCode(row, code)}
                  onComplete={() => focusNextAfter(row)}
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
