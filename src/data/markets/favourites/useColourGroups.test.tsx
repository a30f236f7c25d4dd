import { QueryClientProvider } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { createQueryClient } from '@/net/http';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';
import { useColourGroups, useRenameColourGroup } from '.';

test('renames a colour group, and keeps the old name if the exchange refuses the new one', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);

  async function openColourGroups() {
    const client = createQueryClient();
    const { result } = await renderHook(
      () => ({ groups: useColourGroups('future'), rename: useRenameColourGroup('future') }),
      {
        wrapper: ({ children }: { readonly children: ReactNode }) => (
          <QueryClientProvider client={client}>{children}</QueryClientProvider>
        ),
      },
    );
    const names = () => result.current.groups.map(({ customName }) => customName);
    await expect.poll(() => result.current.groups[0]?.id).toBe('1');
    return {
      names,
      rename: (customName: string) =>
        result.current.rename.mutateAsync({ colorType: 2, customName }),
    };
  }

  const { names, rename } = await openColourGroups();
  await rename('Long term');
  await expect.poll(names).toEqual(['Yellow', 'Long term', 'Purple', 'Green', 'Blue']);
  await expect(rename('x'.repeat(30))).rejects.toThrow('Parameter error');
  expect(names()[1]).toBe('Long term');

  const otherDevice = await openColourGroups();
  await expect.poll(otherDevice.names).toContain('Long term');
});
