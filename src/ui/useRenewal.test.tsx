/*
 * Renders a page under a changing `InSightContext` and checks after each change how often it has
 * loaded, where the first sight doesn't count.
 */
import { render } from '@testing-library/react';
import { InSightContext } from '../shell/navigation';
import { useRenewal } from './useRenewal';

function Page({ load }: { load: () => void }) {
  useRenewal(load);
  return null;
}

test.each([
  ['is in front from the start', [true, false, true], [0, 0, 1]],
  ['opens below another page', [false, true], [0, 1]],
])('a page that %s loads again whenever the member returns to it', (_, sights, loads) => {
  const load = jest.fn();
  const page = (inSight: boolean) => (
    <InSightContext value={inSight}>
      <Page load={load} />
    </InSightContext>
  );
  const { rerender } = render(page(sights[0]!));
  // The first pass repeats the initial value, so a rerender without a change must not load either.
  const counted = sights.map((inSight) => {
    rerender(page(inSight));
    return load.mock.calls.length;
  });
  expect(counted).toEqual(loads);
});
