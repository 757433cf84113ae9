import { confirm } from '../../platform/dialogs';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { CommentPage } from '../../shell/routeParams';
import { useSend } from '../../shell/store';
import type { CommentRecord } from '../../store/records/moment';
import { bodyOf, type ListBody, type RequestAction, type ResponseBody } from '../../store/request';
import { useBusy } from '../forms/useBusy';
import { usePagedList } from '../lists/usePagedList';

type Written = RequestAction<ResponseBody<CommentRecord>>;

interface CommentsOptions {
  page: (page: number) => RequestAction<ListBody<CommentRecord>>;
  write: (comment: string) => Written;
  answer: (commentId: number, comment: string) => Written;
  remove: (commentId: number) => RequestAction;
  /** Opens the page for writing a comment. */
  compose: (params: CommentPage) => void;
  /** Called when a comment has been added or deleted. */
  onCount?: (change: 1 | -1) => void;
}

/** The texts of comments that were not sent, to restore them when their page opens again. */
const unsent = new Map<string, string>();

const WARNING = '建议不要回复电话以防骚扰';

/** The comments on a project or moment, and the functions to write, reply to and delete them. */
export function useComments({ page, write, answer, remove, compose, onCount }: CommentsOptions) {
  const send = useSend();
  const { listProps, update } = usePagedList(page);
  const [removing, run] = useBusy();

  function open(placeholderText: string, describe: (comment: string) => Written, to = 0) {
    const place = `${page(1).payload.request.url} ${to}`;
    async function comment(text: string) {
      const added = bodyOf(await send(describe(text)))?.data;
      if (!added) return void unsent.set(place, text);
      unsent.delete(place);
      update((rows) => [added, ...rows]);
      onCount?.(1);
      DropDownHolder.showSuccess('', '评论已经发布');
    }
    const keep = (text: string) => void unsent.set(place, text);
    compose({ placeholderText, unsent: unsent.get(place), keep, comment });
  }

  async function removeNow(id: number) {
    if ((await send(remove(id))).error) return;
    update((rows) => rows.filter((row) => row.id !== id));
    onCount?.(-1);
    DropDownHolder.showSuccess('', '此评论已经删除');
  }

  return {
    listProps: { ...listProps, refreshControl: undefined },
    onComment: () => open(WARNING, write),
    onReply: ({ id, name, comment }: CommentRecord) =>
      open(`回复@${name}:${comment}(${WARNING})`, (text) => answer(id, text), id),
    onDelete({ id }: CommentRecord) {
      if (removing) return;
      confirm('确认要删除此评论吗？', '删除', () => void run(() => removeNow(id)), { destructive: true });
    },
  };
}
