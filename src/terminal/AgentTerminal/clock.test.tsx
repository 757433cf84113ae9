/*
 * Checks that the clock redraws only the table, and only when a shown minute changes. Each part
 * sits in its own Profiler, which notes the part's name in drawn whenever it renders, and the test
 * moves venueNow by hand on the shared terminal.
 */
import { act, render, screen } from '@testing-library/react';
import { Profiler } from 'react';
import { talk } from '../../../test/terminal';
import { createGroupAgentFacade } from '../../agent/facade';
import type { GroupAgentState } from '../../agent/types';
import type { Navigation } from '../../shell/navigation';
import { Header } from './Header';
import { HostScene } from './HostScene';
import { InputBar } from './InputBar';
import { ReplySheet } from './ReplySheet';
import { Tabletop } from './Tabletop';
import { createTerminal } from './terminal';

test('the clock only redraws the minutes of a running cup', async () => {
  const start = Date.now();
  // The extra half minute keeps the start away from a change of minute: the cup is empty after
  // 20.5 minutes, shown as 21.
  const at = (minutes: number) => new Date(start + minutes * 60_000 + 30_000).toISOString();
  const snapshot = {
    session: { active: true, id: 7, startedAt: at(-10), cupEmptyAt: at(20), expiresAt: at(25) },
    daily: {},
    membership: {},
    capabilities: {},
    actions: {},
  };
  const terminal = createTerminal({} as Navigation, createGroupAgentFacade());
  const chatAccess = { ...talk().chatAccess, snapshot } as unknown as GroupAgentState['chatAccess'];
  terminal.set({ groupAgentState: talk({ chatAccess }) });
  const drawn: string[] = [];
  const parts = { Header, HostScene, InputBar, Tabletop };
  render(
    <>
      {Object.entries(parts).map(([name, Part]) => (
        <Profiler key={name} id={name} onRender={(id) => drawn.push(id)}>
          <Part terminal={terminal} />
        </Profiler>
      ))}
      <Profiler id="ReplySheet" onRender={(id) => drawn.push(id)}>
        <ReplySheet terminal={terminal} height={370} onExpand={() => {}} />
      </Profiler>
    </>,
  );
  // Drops the first renders, so that only those caused by the clock are compared.
  drawn.length = 0;
  // After 13 seconds about 20.3 minutes are left, which still rounds up to 21.
  for (let second = 1; second < 14; second++) act(() => terminal.set({ venueNow: start + second * 1000 }));
  expect(drawn).toEqual([]);
  // Now 19.5 minutes are left, shown as 20.
  act(() => terminal.set({ venueNow: start + 60_000 }));
  expect(drawn).toEqual(['Tabletop']);
  expect(screen.getAllByText('畅聊中，还剩 20 分钟')).toHaveLength(2);
});
