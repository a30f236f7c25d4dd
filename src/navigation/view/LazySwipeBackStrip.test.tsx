import { useState } from 'react';
import { expect, onTestFinished, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { push } from '../navigate';
import { installScreens } from '../routes/screens';
import { openPages } from '../testing/openPages';

function Form() {
  const [step, setStep] = useState(2);
  useBackHandler(step > 1, () => setStep(1));
  return <h1>Step {step}</h1>;
}

/** The pointer stops before it is released, so that the distance decides and not the speed. */
async function swipe(stack: Element, distance: number, from = 2) {
  const findEdge = () => stack.querySelector('.touch-none') as Element;
  await expect.poll(findEdge).not.toBeNull();
  const edge = findEdge();
  await userEvent.dragAndDrop(edge, stack, {
    sourcePosition: { x: 2, y: 300 },
    targetPosition: { x: from + distance, y: 300 },
  });
}

test('closes the page, or goes back one step on it, when the user swipes from the edge', async () => {
  installScreens({
    '/main/:pageIndex/:timestamp': async () => () => <h1>Main</h1>,
    '/currency': async () => () => <h1>Currency</h1>,
    '/themes': async () => Form,
  });
  const { screen } = await openPages('/main', { edgeSwipe: true });
  const stack = screen.container.querySelector('[data-page]')?.parentElement;
  if (!stack) throw new Error('There are no pages');

  push('/currency');
  await expect.element(page.getByText('Currency')).toBeVisible();
  await expect.element(page.getByText('Main')).not.toBeVisible();
  await swipe(stack, 300);
  await expect.element(page.getByText('Currency')).not.toBeInTheDocument();
  await expect.element(page.getByText('Main')).toBeVisible();

  push('/themes');
  await expect.element(page.getByText('Main')).not.toBeVisible();
  await swipe(stack, 300);
  await expect.element(page.getByText('Step 1')).toBeVisible();

  document.dir = 'rtl';
  onTestFinished(() => {
    document.dir = '';
  });
  await swipe(stack, -300, stack.clientWidth);
  await expect.element(page.getByText('Main')).toBeVisible();
});
