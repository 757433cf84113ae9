/*
 * Runs the Squire rich text editor inside a React component. Squire owns the content of the text
 * element, while React draws the toolbar, the link field and the placeholder around it. Input is
 * cleaned and passed to `onChange`, and a change of the element path at the cursor updates the
 * active tools, which decide whether a button adds or removes its format. The page reaches in
 * through the handle, whose methods do nothing until Squire exists.
 */
import { IS_DOM, useDOMImperativeHandle } from 'expo/dom';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import Squire from 'squire-rte';
import { cleanFragment, cleanHtml } from './clean';
import type { EditorProps } from './editorProps';
import { css, phoneCss } from './editorStyles';
import { type Tool, tools } from './tools';

/**
 * Stays outside the component so that it is the same function on each render. React calls a
 * changed ref function again, which would pull the focus back to the field.
 */
const focusOn = (field: HTMLElement | null) => field?.focus();

/**
 * These have no entry in `actions`, so `use` passes their names to Squire as the alignment.
 */
const ALIGNMENTS: readonly Tool[] = ['left', 'right', 'center', 'justify'];

/** Returns the tools that are active at the cursor, given the element path there. */
function activeAt(path: string): Tool[] {
  // A tag counts only as a whole name at the start of the path or after a ">". So "B" is found in
  // "P>B" but not in "BLOCKQUOTE>P".
  const within = (tag: string) => new RegExp(`(^|>)${tag}\\b`).test(path);
  const marks: [Tool, string][] = [
    ['bold', 'B'],
    ['italic', 'I'],
    ['underline', 'U'],
    ['strike', 'S'],
    ['link', 'A'],
    ['bullets', 'UL'],
    ['numbers', 'OL'],
  ];
  const aligned = ALIGNMENTS.filter((name) => path.includes(`align-${name}`));
  return [...marks.filter(([, tag]) => within(tag)).map(([tool]) => tool), ...aligned];
}

/** The text area with its toolbar, made of plain HTML elements. */
export function Surface({ ref, placeholder, onReady, onChange, onPicture }: EditorProps) {
  const page = useRef<HTMLDivElement>(null);
  const [editor, setEditor] = useState<Squire>();
  const [active, setActive] = useState<readonly Tool[]>([]);
  // Follows the cleaned HTML, so text made only of spaces still counts as empty and keeps the
  // placeholder.
  const [empty, setEmpty] = useState(true);
  /** The web address being typed for a link. Undefined while no link is being added. */
  const [link, setLink] = useState<string>();

  const report = (text: Squire) => {
    const html = cleanHtml(text.getHTML());
    setEmpty(!html);
    onChange(html);
  };
  // Squire is created once and keeps its first listeners. Effect events let these reach the
  // `onChange` and `onReady` of the latest render.
  const changed = useEffectEvent(report);
  const ready = useEffectEvent(() => onReady());
  useEffect(() => {
    if (!page.current) return;
    const text = new Squire(page.current, {
      blockTag: 'P',
      sanitizeToDOMFragment: cleanFragment,
      tagAttributes: { a: { rel: 'noopener' } },
    });
    text.addEventListener('input', () => changed(text));
    text.addEventListener('pathChange', () => setActive(activeAt(text.getPath())));
    // Leaves the focus in the title's field if the member is already typing there.
    if (!(document.activeElement instanceof HTMLInputElement)) text.focus();
    // As state, not a ref, so that the handle below is rebuilt around this editor.
    setEditor(text);
    ready();
    return () => text.destroy();
  }, []);

  useDOMImperativeHandle(
    ref as Parameters<typeof useDOMImperativeHandle>[0],
    () => ({
      // Reports at once, without waiting for input, so the page learns the cleaned form of a
      // stored article and the placeholder is updated.
      setContent(html) {
        if (editor) report(editor.setHTML(String(html)).moveCursorToEnd());
      },
      insertPictures(addresses) {
        for (const src of addresses as string[])
          editor?.insertImage(src, { alt: '图片加载中', width: '80%' });
      },
    }),
    [editor],
  );

  function use(tool: Tool) {
    if (!editor) return;
    const on = active.includes(tool);
    // Inside a list, indenting changes the level of the list, and elsewhere that of the quote.
    const listed = active.includes('bullets') || active.includes('numbers');
    const actions: Partial<Record<Tool, () => unknown>> = {
      picture: onPicture,
      bold: () => (on ? editor.removeBold() : editor.bold()),
      italic: () => (on ? editor.removeItalic() : editor.italic()),
      underline: () => (on ? editor.removeUnderline() : editor.underline()),
      strike: () => (on ? editor.removeStrikethrough() : editor.strikethrough()),
      bullets: () => (on ? editor.removeList() : editor.makeUnorderedList()),
      numbers: () => (on ? editor.removeList() : editor.makeOrderedList()),
      // Adding a link takes two steps: this opens the address field, and `finishLink` makes the
      // link. Removing one takes effect at once.
      link: () => (on ? editor.removeLink() : setLink('https://')),
      undo: () => editor.undo(),
      redo: () => editor.redo(),
      indent: () => (listed ? editor.increaseListLevel() : editor.increaseQuoteLevel()),
      outdent: () => (listed ? editor.decreaseListLevel() : editor.decreaseQuoteLevel()),
    };
    const act = actions[tool] ?? (() => editor.setTextAlignment(tool));
    act();
  }

  // Closes the field whatever was typed. An address that doesn't fit makes no link, and the member
  // is back in the text either way.
  function finishLink() {
    setLink(undefined);
    if (!editor) return;
    // The field starts with "https://", and a pasted address brings its own.
    const address = link?.trim().replace(/^https?:\/\/(?=https?:)/i, '') ?? '';
    if (/^https?:\/\/[^/]/i.test(address)) editor.makeLink(address);
    // Moves the cursor behind the link, so that further text isn't part of it.
    const cursor = editor.getSelection();
    cursor.collapse(false);
    // The address field had taken the focus, so the text gets it back.
    editor.setSelection(cursor).focus();
  }

  // The text element gets no children from React, so a render leaves Squire's content alone.
  // `phoneCss` styles the whole `body` and is therefore added only inside the web view.
  return (
    <div className="km-article">
      <style>{css}</style>
      {IS_DOM ? <style>{phoneCss}</style> : null}
      <div role="toolbar" aria-label="格式" className="km-tools">
        {tools.map(({ name, title, icon }) => (
          <button
            key={name}
            type="button"
            title={title}
            aria-label={title}
            aria-pressed={active.includes(name)}
            // Keeps the cursor in the text.
            onMouseDown={(event) => event.preventDefault()}
            onClick={() => use(name)}
          >
            <svg viewBox="0 0 256 256" aria-hidden>
              <path d={icon} />
            </svg>
          </button>
        ))}
      </div>
      {link === undefined ? null : (
        <form
          className="km-link"
          onSubmit={(event) => {
            // Otherwise the browser would submit the form and leave the page.
            event.preventDefault();
            finishLink();
          }}
        >
          <input
            ref={focusOn}
            aria-label="链接地址"
            inputMode="url"
            value={link}
            onChange={(event) => setLink(event.target.value)}
          />
          <input type="submit" value="确定" />
        </form>
      )}
      <div className="km-scroll">
        {empty ? <div className="km-placeholder">{placeholder}</div> : null}
        {/* biome-ignore lint/a11y/useSemanticElements: a text area has no formats */}
        <div ref={page} role="textbox" tabIndex={0} aria-multiline aria-label="正文" className="km-text" />
      </div>
    </div>
  );
}
