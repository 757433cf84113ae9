import { type RefObject, useEffect, useRef, useState } from 'react';
import { alert } from '../../platform/dialogs';
import { useSend } from '../../shell/store';
import { fetchDraft, postArticle } from '../../store/actions/articleActions';
import { bodyOf } from '../../store/request';
import type { EditorHandle } from './editorProps';
import { type Article, newestOf, unsavedArticle } from './unsavedArticle';

/** There is one draft, so the article that isn't chosen will be overwritten. */
const wantsInstead = ({ title }: Article) =>
  new Promise<boolean>((resolve) =>
    alert(null, `另有一份没写完的文章${title && `《${title}》`}。只能留一份，要换成它吗？`, [
      { text: '留现在这份', onPress: () => resolve(false) },
      { text: '换成它', onPress: () => resolve(true) },
    ]),
  );

/** The article in the editor, between this device and the one draft that the service keeps. */
export function useArticle(editor: RefObject<EditorHandle | null>) {
  const send = useSend();
  const [title, setTitle] = useState('');
  /** What the title's field begins with. */
  const [firstTitle, setFirstTitle] = useState('');
  const [body, setBody] = useState('');
  /** The text as the service has it. */
  const [stored, setStored] = useState('');
  const unsaved = body !== stored;

  const now = useRef({ title, body });
  now.current = { title, body };
  /** The service's draft that the text has grown from. */
  const base = useRef('');
  /** What the service has taken last, as a draft or published. */
  const taken = useRef<string>(undefined);
  /** False until the service has told its draft: a save would overwrite it unseen. */
  const draftKnown = useRef(false);
  /** The next change shows how the editor writes that draft. */
  const draftComes = useRef(false);
  /** What was kept on this device has been dealt with. */
  const [opened, setOpened] = useState(false);

  useEffect(() => {
    if (!opened) return;
    if (!unsaved) return void unsavedArticle.forget();
    const timer = setTimeout(() => unsavedArticle.keep({ title, body, base: base.current }), 500);
    return () => clearTimeout(timer);
  }, [opened, unsaved, title, body]);

  /** Brings the newest draft into the editor. Returns whether it is now safe to save what stood there. */
  async function load(): Promise<boolean> {
    const [kept, answer] = await Promise.all([
      opened ? undefined : unsavedArticle.read(),
      send(fetchDraft()).then(bodyOf),
    ]);
    const saved = answer && { title: answer.title ?? '', body: answer.draft ?? '' };
    const hasText = now.current.title || now.current.body;
    const typed = hasText ? { ...now.current, base: base.current } : undefined;
    const { newest, other } = newestOf({ typed, kept, saved });
    draftKnown.current = !!saved;
    base.current = saved?.body ?? kept?.base ?? base.current;
    setStored(base.current);

    const show = (article: Article) => {
      setTitle(article.title);
      setFirstTitle(article.title);
      if (!article.body && !now.current.body) return;
      draftComes.current = article === saved;
      editor.current?.setContent(article.body);
    };
    if (newest && newest !== typed) show(newest);
    const exchanged = !!other && (await wantsInstead(other));
    if (exchanged) show(other);
    setOpened(true);
    return draftKnown.current && newest === typed && !exchanged;
  }
  async function change(html: string) {
    if (draftComes.current) setStored(html);
    draftComes.current = false;
    setBody(html);
  }

  /** Whether the service has taken the article. */
  async function post(isDraft: boolean): Promise<boolean> {
    if (!draftKnown.current && !(await load())) return false;
    const { title, body } = now.current;
    const { error } = await send(postArticle({ title, body, is_draft: isDraft }));
    if (error) return false;
    base.current = isDraft ? body : '';
    // The service may write the text in a way of its own.
    if (isDraft)
      send(fetchDraft()).then((result) => {
        base.current = bodyOf(result)?.draft ?? body;
      });
    taken.current = body;
    setStored(body);
    if (now.current.body === body) unsavedArticle.forget();
    return true;
  }

  return {
    title,
    body,
    unsaved,
    firstTitle,
    setTitle,
    change,
    post,
    open: async () => void (await load()),
    /** Whether the service has the text as it is at this moment. */
    isTaken: () => taken.current === now.current.body,
    giveUp() {
      setOpened(false);
      unsavedArticle.forget();
    },
  };
}
