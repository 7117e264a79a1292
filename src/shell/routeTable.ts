import type { Route } from '@/core/route'

const routeFiles = import.meta.glob<Record<string, Route>>(
  ['/src/shell/routes.ts', '/src/features/*/routes.ts'],
  { eager: true },
)

export const routeTable = Object.values(routeFiles).flatMap((routes) => Object.values(routes))
