import { useId, useState } from 'react';
import { type ApiResult, responseIsSuccess } from '@/net/http';
import { errorText, log } from '@/platform/log';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import type { OverlayControl } from '@/ui-kit/overlays/openOverlay';
import { Sheet } from '@/ui-kit/Sheet/Sheet';
import { FactorField } from '../FactorField';
import { type Entries, fieldsOf } from '../fieldsOf';
import type { Factor, VerificationItem } from '../VerificationItem';
import type { SubmitFactors } from '../verifySecurity';

interface VerificationSheetProps<T> extends OverlayControl<ApiResult<T>> {
  items: readonly VerificationItem[];
  submit: SubmitFactors<T>;
}

const isPassword = (factor: Factor) => factor === 'password' || factor === 'capitalPwd';

export function VerificationSheet<T>({
  items,
  submit,
  close,
  ...control
}: VerificationSheetProps<T>) {
  const t = useText();
  const formId = useId();
  const [entries, setEntries] = useState<Entries>({});
  const [problem, setProblem] = useState('');
  const [busy, setBusy] = useState(false);
  const factors = items.map(({ type }) => type);
  const isSingle = factors.length === 1;
  const isReady = factors.every((factor) =>
    isPassword(factor) ? entries[factor] : entries[factor]?.length === 6,
  );

  async function verify(typed: Entries) {
    setBusy(true);
    const hideLoading = showLoading();
    try {
      const result = await submit(fieldsOf(factors, typed), factors);
      if (responseIsSuccess(result)) close(result);
      else setProblem(result.msg);
    } catch (error) {
      log.error(errorText(error));
      setProblem(t('common_unknownError'));
    } finally {
      hideLoading();
      setBusy(false);
    }
  }

  const enter = (factor: Factor, text: string) => {
    if (busy) return;
    setProblem('');
    setEntries({ ...entries, [factor]: text });
  };

  return (
    <Sheet
      {...control}
      title={t('common_safetyVerification')}
      closesOnTapOutside={false}
      closesOnBack={!busy}
      footer={
        isSingle && factors.every((factor) => !isPassword(factor)) ? undefined : (
          <Button
            type="submit"
            form={formId}
            label={t('common_submit')}
            disabled={!isReady}
            loading={busy}
          />
        )
      }
    >
      <form
        id={formId}
        className="space-y-5 pt-2"
        onSubmit={(event) => {
          event.preventDefault();
          if (isReady && !busy) void verify(entries);
        }}
      >
        {items.map((item, index) => (
          <FactorField
            key={item.type}
            item={isSingle ? { ...item, autoSend: true } : item}
            value={entries[item.type] ?? ''}
            onChange={(text) => enter(item.type, text)}
            onComplete={(code) => isSingle && !busy && verify({ [item.type]: code })}
            error={index === items.length - 1 ? problem : undefined}
            autoFocus={index === 0}
          />
        ))}
      </form>
    </Sheet>
  );
}
