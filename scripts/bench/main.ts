import { availableParallelism, constants, loadavg, setPriority } from 'node:os';
import { assistant } from './assistant';
import { chat } from './chat';
import { memory } from './memory';
import { network } from './network';
import { rest } from './rest';
import { scroll } from './scroll';
import { size } from './size';
import { start } from './start';
import { store } from './store';
import { print, type Row } from './table';
import { taps } from './taps';
import { venue } from './venue';

export interface Bench {
  /**
   * The folders of the built apps: Kinmora and the empty one, each for the browser and for Android.
   */
  app: string;
  android: string;
  empty: string;
  emptyAndroid: string;
  browserPath: string;
}

const parts: Record<string, [title: string, measure: (bench: Bench) => Row[] | Promise<Row[]>]> = {
  size: ['Size', size],
  start: ['Start', start],
  network: ['Slow network, 1.6 Mbit/s', network],
  scroll: ['Lists', scroll],
  taps: ['From the tap to the page', taps],
  chat: ['Chat', chat],
  venue: ['AI host', venue],
  assistant: ['Assistant', assistant],
  store: ['Store, in Node.js', store],
  memory: ['Memory', memory],
  rest: ['At rest', rest],
};

/** Runs all measurements, or those named on the command line, and prints a table. */
export async function measure({ only, ...bench }: Bench & { only: string[] }) {
  const unknown = only.filter((name) => !Object.hasOwn(parts, name));
  if (unknown.length) throw new Error(`No part ${unknown}; there are ${Object.keys(parts).join(', ')}`);
  goFirst();
  const table: Record<string, Row[]> = {};
  try {
    for (const [name, [title, work]] of Object.entries(parts)) {
      if (only.length && !only.includes(name)) continue;
      console.log(`Measuring ${name} …`);
      table[title] = await work(bench);
    }
  } finally {
    print(table);
  }
  const [, load = 0] = loadavg();
  if (load > availableParallelism() / 2)
    console.log(
      `\nThis machine was busy (load ${load.toFixed(0)} on ${availableParallelism()} processors): times are longer than they need be.`,
    );
}

/**
 * Raises the priority if the system allows it, so that other programs disturb less. The browser inherits it.
 */
function goFirst() {
  try {
    setPriority(constants.priority.PRIORITY_HIGHEST);
  } catch {}
}
