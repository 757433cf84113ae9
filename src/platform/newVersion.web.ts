import { confirm } from './dialogs';
import { restartHere } from './reopen';

/** Whether the server has a newer version. The files of this one are then gone. */
async function isReplaced(): Promise<boolean> {
  try {
    const page = await fetch(location.pathname, { cache: 'no-store' });
    const build = /"kinmoraBuild":"([^"]*)"/.exec(await page.text())?.[1];
    return build !== undefined && build !== globalThis.kinmoraBuild;
  } catch {
    return false;
  }
}

/**
 * Called when code that the member needs can't be loaded. If there is a new version, asks the member to reload
 * the page and resolves with true.
 */
export async function offerNewVersion(): Promise<boolean> {
  if (!(await isReplaced())) return false;
  const text = '刷新以后才能打开这里。还没提交的内容刷新后会丢失，可以先回去提交。';
  confirm(text, '刷新', () => void restartHere(), { title: 'Kinmora 有了新版本' });
  return true;
}
