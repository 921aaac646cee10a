import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'

/** Head of the Gundam hub, and of the card pages, which have none of their own. */
export const gundamHead = () =>
  catalogueHead({
    title: 'Gundam Card Database (Beta) | Holvane',
    description:
      'Browse Gundam Card Game sets and cards. Yuyutei external market reference prices on Holvane (beta).',
    share: {
      title: 'Gundam Card Database | Holvane',
      description: 'Browse Gundam Card Game sets and cards. Yuyutei market references included.',
    },
    canonical: '/gundam-db',
  })
