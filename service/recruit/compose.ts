import type { ComposeBody, ComposeOption } from '../../src/store/records/home';
import { content, formNamed } from '../content';
import { type Call, orNotFound, type Routes } from '../route';
import { picture } from '../show';
import { allowed } from '../uses';

interface OptionContent {
  title: string;
  /** The kind of page that the app opens. Options without it open a form. */
  type?: string;
  form?: string;
  alert?: string;
  /** The text above the form. */
  instruction?: string;
  /** Name of a picture that contains the title. */
  picture?: string;
}

/** The type of need that each form creates. */
const NEEDS: Record<string, string> = {
  need_hiring: 'hiring',
  need_seeking: 'seeking',
  asset: 'asset',
  trade: 'trade',
  service: 'service',
};

/** Returns an option of the publish menu. From `type` the app knows where to send the form's answers. */
function option(call: Call, { type = '', form, picture: name, ...words }: OptionContent): ComposeOption {
  const option = { ...words, ...(name && { image: { uri: picture(call, 'compose', name) } }) };
  if (!form) {
    const pickers = type === 'recruit_create_form' && { options: content.service.options.recruit };
    return { ...option, type, ...pickers };
  }
  const need = NEEDS[form];
  return {
    ...option,
    type: !need ? 'moment' : need === 'trade' || need === 'service' ? need : 'asset',
    asset_type: need,
    form: formNamed(form),
  };
}

function forms(call: Call): ComposeBody {
  const { vip_remind, ...others } = content.service.compose;
  const families: Record<string, { title: string; options: OptionContent[] }> = others;
  const family = String(call.query.type);
  const { title, options } = orNotFound(
    Object.hasOwn(families, family) ? families[family] : undefined,
    '表单',
  );
  if (['jd', 'trade', 'service'].includes(family) && call.me && !allowed(call.world, call.me, 'needs')) {
    const { title: reminder, text } = vip_remind;
    return { title, forms: [{ type: 'vip_remind', title: reminder, description: text }] };
  }
  return { title, forms: options.map((one) => option(call, one)) };
}

export const composeRoutes: Routes = { 'GET /users/forms': forms };
