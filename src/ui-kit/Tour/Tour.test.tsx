import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { OverlayHost } from '../overlays/OverlayHost';
import '../styles.css';
import { TourCard } from './TourCard';
import { TourStep } from './TourStep';
import { startTour, type TourControl } from './tour';

const card = (title: string) => (tour: TourControl) => <TourCard tour={tour} title={title} />;
const heading = (name: string) => expect.element(page.getByRole('heading', { name }));
const press = (name: string) => page.getByRole('button', { name }).click();
const onTargetTap = vi.fn();

function Screen({ group, thirdOrder = 3 }: { group: string; thirdOrder?: number }) {
  return (
    <>
      <TourStep group={group} order={thirdOrder} card={card('Third')} onTargetTap={onTargetTap}>
        <p className="absolute top-140">Target 3</p>
      </TourStep>
      <TourStep group={group} order={1} card={card('First')}>
        <p>Target 1</p>
      </TourStep>
      <TourStep group={group} order={2} card={card('Second')}>
        <p>Target 2</p>
      </TourStep>
      <OverlayHost />
    </>
  );
}

test('goes through the steps by their `order`, and runs a second time only if requested', async () => {
  await render(<Screen group="order" />);
  expect(startTour('order')).toBe(true);
  await heading('First').toBeVisible();
  await expect.element(page.getByText('1/3')).toBeVisible();
  await expect.element(page.getByRole('button', { name: '上一步' })).not.toBeInTheDocument();
  await press('下一步');
  await heading('Second').toBeVisible();
  await press('下一步');
  await heading('Third').toBeVisible();
  await press('上一步');
  await heading('Second').toBeVisible();
  await press('下一步');
  await press('完成');
  await heading('Third').not.toBeInTheDocument();

  expect(startTour('order')).toBe(false);
  expect(startTour('order', { again: true })).toBe(true);
  await heading('First').toBeVisible();
  await userEvent.keyboard('{Escape}');
  await heading('First').not.toBeInTheDocument();
});

test('replaces the old entry of a step whose `order` changes', async () => {
  const screen = await render(<Screen group="renamed" />);
  await screen.rerender(<Screen group="renamed" thirdOrder={2} />);
  startTour('renamed');
  await expect.element(page.getByText('1/2')).toBeVisible();
  await press('关闭');
});

test('reports a tap on the target, and ends when the page with the target is closed', async () => {
  const screen = await render(<Screen group="target" thirdOrder={0} />);
  startTour('target');
  await heading('Third').toBeVisible();
  const target = page.getByText('Target 3').element().getBoundingClientRect();
  const targetArea = document.querySelector('.tour-target');
  expect(targetArea?.getBoundingClientRect().top).toBe(target.top);
  (targetArea as HTMLElement).click();
  expect(onTargetTap).toHaveBeenCalledOnce();

  await screen.rerender(<OverlayHost />);
  await heading('Third').not.toBeInTheDocument();
});

test('does not start a tour without steps on the screen', () => {
  expect(startTour('nowhere')).toBe(false);
});
