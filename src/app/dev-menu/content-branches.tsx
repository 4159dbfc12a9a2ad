export { ContentBranchesScreen as default } from '@/modules/devMenu'
