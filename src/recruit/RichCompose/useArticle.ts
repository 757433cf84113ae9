import { type RefObject, useEffect, useRef, useState } from 'react';
import { alert } from '../../platform/dialogs';
import { useSend } from '../../shell/store';
import { fetchDraft, postArticle } from '../../store/actions/articleActions';
import { bodyOf } from '../../store/request';
import type { EditorHandle } from './editorProps';
import { type Article, newestOf, unsavedArticle } from './unsavedArticle';

/** The service keeps only one draft, so the article that isn't chosen will be overwritten. */
const wantsInstead = ({ title }: Article) =>
  new Promise<boolean>((resolve) =>
    alert(null, `另有一份没写完的文章${title && `《${title}》`}。只能留一份，要换成它吗？`, [
      { text: '留现在这份', onPress: () => resolve(false) },
      { text: '换成它', onPress: () => resolve(true) },
    ]),
  );

/** Keeps the article in the editor in step with this device and with the one draft of the service. */
export function useArticle(editor: RefObject<EditorHandle | null>) {
  const send = useSend();
  const [title, setTitle] = useState('');
  /** The initial text of the title's field. */
  const [firstTitle, setFirstTitle] = useState('');
  const [body, setBody] = useState('');
  /** The text that the service has. */
  const [stored, setStored] = useState('');
  const unsaved = body !== stored;

  const now = useRef({ title, body });
  now.current = { title, body };
  /** The service's draft from which the member started. */
  const base = useRef('');
  /** The text that the service accepted last, as a draft or published. */
  const taken = useRef<string>(undefined);
  /** False until the service's draft is loaded: saving earlier would overwrite it unseen. */
  const draftKnown = useRef(false);
  /**
   * The editor rewrites a draft that it is given. While this is set, its next change is that rewritten draft,
   * not the member's.
   */
  const draftComes = useRef(false);
  /** Whether the article kept on this device has been loaded and can be replaced. */
  const [opened, setOpened] = useState(false);

  useEffect(() => {
    if (!opened) return;
    if (!unsaved) return void unsavedArticle.forget();
    const timer = setTimeout(() => unsavedArticle.keep({ title, body, base: base.current }), 500);
    return () => clearTimeout(timer);
  }, [opened, unsaved, title, body]);

  /**
   * Puts the newest article into the editor. Returns whether the editor's text was the newest, so that it may
   * be saved.
   */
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

  /** Sends the article and returns whether the service accepted it. */
  async function post(isDraft: boolean): Promise<boolean> {
    if (!draftKnown.current && !(await load())) return false;
    const { title, body } = now.current;
    const { error } = await send(postArticle({ title, body, is_draft: isDraft }));
    if (error) return false;
    base.current = isDraft ? body : '';
    // The service may store the text in another form.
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
    /** Returns whether the service has the text as it is now. */
    isTaken: () => taken.current === now.current.body,
    giveUp() {
      setOpened(false);
      unsavedArticle.forget();
    },
  };
}
